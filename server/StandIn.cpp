#include "server/StandIn.h"

#include "GameClass/LocalDataModule/CLocalDataBaseOperator.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"

namespace server {

void loadTables() {
  LocalDataManage::SharedIntance()->ResetData();
  CLocalDataBaseOperator().InitModule();
}

}  // namespace server
