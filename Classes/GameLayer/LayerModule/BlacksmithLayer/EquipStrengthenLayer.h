#pragma once

#include "GameLayer/GeneralLayer/ProgressBarLayer.h"
#include "GameLayer/LayerModule/BlacksmithLayer/EquipPickLayer.h"

/// The smithy's page for strengthening. It only shows what it will be like: no tab leads here yet.
class EquipStrengthenLayer : public EquipPickLayer {
 public:
  ENG_CREATE(EquipStrengthenLayer)
  bool init() override;

 private:
  void addAttributes();
  void addMaterials();
  void refreshLayer(const EquipInfo& piece) override;

  eng::Ref<eng::Label> name_, lastMaterial_, chance_;
  eng::Ref<ProgressBarLayer> bar_;
};
