#pragma once

#include "GameClass/SubModule/StorageModule/EquipInfo.h"
#include "GameLayer/GeneralLayer/CellGrid.h"

/// The bag's equipment, always as it is now.
class GeneralEquipLayer : public CellGrid {
 public:
  ENG_CREATE(GeneralEquipLayer)
  bool init() override { return init(false); }
  /// `withWorn`: also what the lord wears.
  bool init(bool withWorn);
  /// Receives the piece that the player chooses, null for an empty cell, and the cell's node.
  void onPick(eng::Callback<EquipInfo*, eng::Node*> handler);
};
