#pragma once

#include "GameLayer/GeneralLayer/GeneralEquipLayer.h"

/// The smithy's page for equipment: what the player can sell, and what the smith offers.
class SellEquipLayer : public eng::Layer {
 public:
  ENG_CREATE(SellEquipLayer)
  bool init() override;

 private:
  void tapPiece(EquipInfo* piece);

  eng::Ref<eng::Node> cardPlace_;
};
