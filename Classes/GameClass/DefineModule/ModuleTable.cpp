#include "GameClass/DefineModule/ModuleTable.h"

#include "GameClass/DefineModule/BaseManagerFactory.h"

// One line for each module, as in `registry.addManager(new LordControl);`, in the order of the ids.

void addControls(BaseManagerFactory& registry) {}

void addDataModules(BaseManagerFactory& registry) {}

void addNetModules(BaseManagerFactory& registry) {}
