#pragma once

#include "GameClass/DefineModule/BaseControl.h"
#include "GameClass/SubModule/BuildingDataModule/BuildingTimeModule.h"
#include "GameClass/SubModule/BuildingDataModule/PropertyGrow.h"

/// What happens in the city by itself.
class BuildSceneControl : public BaseControl {
 public:
  static constexpr int kModuleID = ModuleID::CityBuilding;
  BuildSceneControl() : BaseControl(kModuleID) {}

  void beginGrowth() { grow_.begin(); }
  void updateModule(float) override {
    grow_.Update();
    times_.Update();
  }

 private:
  PropertyGrow grow_;
  BuildingTimeModule times_;
};
