#include "GameClass/DefineModule/GeneralDataManage.h"

#include "GameClass/DefineModule/ModuleTable.h"

void GeneralDataManage::InitModule() {
  deleteAllManager();
  addDataModules(*this);
  initAllManagers();
}

void GeneralDataManage::Update(float dt) {
  forEach([dt](BaseManager* data) { data->updateModule(dt); });
}
