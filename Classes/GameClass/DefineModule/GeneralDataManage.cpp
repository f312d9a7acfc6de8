/*
 * Renews the player's data modules, drives them and computes marching times from the lord's
 * values.
 */
#include "GameClass/DefineModule/GeneralDataManage.h"

#include "GameClass/DefineModule/BaseDataProperty.h"
#include "GameClass/DefineModule/ModuleTable.h"
#include "GameClass/Rules/MarchRules.h"

void GeneralDataManage::InitModule() {
  // Has to come first: addManager refuses a taken id, so the old modules would otherwise stay with
  // their old values.
  deleteAllManager();
  addDataModules(*this);
  initAllManagers();
}

void GeneralDataManage::Update(float dt) {
  forEach([dt](BaseManager* data) { data->updateModule(dt); });
}

int GeneralDataManage::GetConsumeTime(float x1, float y1, float x2, float y2) {
  const auto* lord = getManager<BaseDataProperty>(ModuleID::Lord);
  // Without a lord module the march is computed from an empty property map.
  return MarchRules::seconds(lord ? lord->GetModuleDoubleProList() : PropertyMap(), {x1, y1}, {x2, y2});
}
