#pragma once

#include <string>

#include "GameClass/DefineModule/BaseControl.h"
#include "engine/base/Dictionary.h"

/// The tutorial: the player's step and what each step says.
class GuideModule : public BaseControl {
 public:
  static constexpr int kModuleID = ModuleID::Guide;
  GuideModule();

  void setStep(int step) { step_ = step; }
  int getStep() const { return step_; }
  /// Empty for a step that says nothing.
  std::string getStepDescribe(int step) const;
  /// Tells the server, and goes on when this was the current step.
  void CTS_FinishStep(int step);

  void setBuilding(unsigned building) { building_ = building; }
  unsigned getBuilding() const { return building_; }
  void CTS_FinishBuilding(unsigned building);

 private:
  int step_ = 0;
  unsigned building_ = 0;
  eng::Ref<eng::Dictionary> texts_;
};
