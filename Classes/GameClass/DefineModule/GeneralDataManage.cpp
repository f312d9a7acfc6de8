#include "GameClass/DefineModule/GeneralDataManage.h"

#include "GameClass/DefineModule/BaseDataProperty.h"
#include "GameClass/DefineModule/ModuleTable.h"
#include "GameClass/DefineModule/Property.h"
#include "GameFunction.h"

void GeneralDataManage::InitModule() {
  deleteAllManager();
  addDataModules(*this);
  initAllManagers();
}

void GeneralDataManage::Update(float dt) {
  forEach([dt](BaseManager* data) { data->updateModule(dt); });
}

int GeneralDataManage::GetConsumeTime(float x1, float y1, float x2, float y2) {
  const int time = ConsumeTimeBetweenTwoPoints({x1, y1}, {x2, y2});
  const auto* lord = getManager<BaseDataProperty>(ModuleID::Lord);
  const double speed = 100 + (lord ? lord->GetModuleProperty(Property::MarchSpeed) : 0);
  return speed > 0 ? int(time * 100.0 / speed) : time;
}
