#include "GameClass/DefineModule/ModuleTable.h"

#include "GameClass/DefineModule/BaseManagerFactory.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"

// One line for each module, as in `registry.addManager(new LordControl);`, in the order of the ids.

void addControls(BaseManagerFactory& registry) {}

void addDataModules(BaseManagerFactory& registry) {
  registry.addManager(new PlayerSceneData);
}

void addNetModules(BaseManagerFactory& registry) {}
