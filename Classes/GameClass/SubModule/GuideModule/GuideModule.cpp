#include "GameClass/SubModule/GuideModule/GuideModule.h"

#include "GameClass/DefineModule/Request.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"

GuideModule::GuideModule()
    : BaseControl(kModuleID), texts_(eng::Dictionary::load("LocalPlists/Guide.plist")) {}

std::string GuideModule::getStepDescribe(int step) const {
  const eng::Dictionary* entry = texts_ ? texts_->dictionary(std::to_string(step)) : nullptr;
  return entry ? entry->text("Describe") : "";
}

void GuideModule::CTS_FinishStep(int step) {
  if (step_ > step) return;
  if (step_ == step) ++step_;
  send(0x101d, 1, i32(step));
}

void GuideModule::CTS_FinishBuilding(unsigned building) {
  building_ = building;
  send(0x101d, 2, u32(building));
}
