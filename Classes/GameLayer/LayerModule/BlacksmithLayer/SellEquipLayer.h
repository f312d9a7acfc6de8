#pragma once

#include "GameClass/SubModule/StorageModule/EquipInfo.h"
#include "GameLayer/GeneralLayer/CellGrid.h"

/// The smithy's page for equipment: what the player can sell, and what the smith offers.
class SellEquipLayer : public eng::Layer {
 public:
  ENG_CREATE(SellEquipLayer)
  bool init() override;

 private:
  void refreshPieces();
  void refreshOffer();
  void tapPiece(int index, eng::Node* cell);

  std::vector<eng::Weak<EquipInfo>> pieces_;  // in the grid
  eng::Ref<CellGrid> grid_;
  eng::Ref<eng::Node> offer_;
};
