/*
 * Fills the registry with the controls, initialises them and passes every time step on to them.
 */
#include "GameClass/DefineModule/ControlModuleManage.h"

#include "GameClass/DefineModule/ModuleTable.h"

void ControlModuleManage::InitModule() {
  addControls(*this);
  initAllManagers();
}

void ControlModuleManage::Update(float dt) {
  forEach([dt](BaseManager* control) { control->updateModule(dt); });
}
