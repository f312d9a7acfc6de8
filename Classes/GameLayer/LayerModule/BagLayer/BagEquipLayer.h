#pragma once

#include "GameClass/SubModule/StorageModule/EquipInfo.h"
#include "GameLayer/GeneralLayer/CellGrid.h"
#include "GameLayer/LayerModule/BagLayer/EquipInfoLayer.h"

/// The bag's page of equipment, with what the lord wears.
class BagEquipLayer : public eng::Layer {
 public:
  ENG_CREATE(BagEquipLayer)
  bool init() override;

 private:
  void refresh();
  void showPiece(int index);

  std::vector<eng::Weak<EquipInfo>> pieces_;  // in the grid
  eng::Ref<CellGrid> grid_;
  eng::Ref<EquipInfoLayer> panel_;
};
