#pragma once

#include "GameLayer/LayerModule/BlacksmithLayer/EquipPickLayer.h"

/// The smithy's page for taking pieces apart. It only shows what it will be like: no tab leads here yet.
class EquipDecomposeLayer : public EquipPickLayer {
 public:
  ENG_CREATE(EquipDecomposeLayer)
  bool init() override;

 private:
  void refreshLayer(const EquipInfo& piece) override { count_->setString("x9"); }

  eng::Ref<eng::Label> count_;
};
