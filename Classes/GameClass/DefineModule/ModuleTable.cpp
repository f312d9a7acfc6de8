#include "GameClass/DefineModule/ModuleTable.h"

#include "GameClass/DefineModule/BaseManagerFactory.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordControl.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"

// One line for each module, as in `registry.addManager(new LordControl);`, in the order of the ids.

void addControls(BaseManagerFactory& registry) {
  registry.addManager(new LordControl);
}

void addDataModules(BaseManagerFactory& registry) {
  registry.addManager(new PlayerSceneData);
  registry.addManager(new LordDataManage);
  registry.addManager(new StorageDataManage);
}

void addNetModules(BaseManagerFactory& registry) {}
