#include "server/StandIn.h"

#include <sodium.h>

#include "GameClass/LocalDataModule/CLocalDataBaseOperator.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"

namespace server {

void loadTables() {
  LocalDataManage::SharedIntance()->ResetData();
  CLocalDataBaseOperator().InitModule();
}

StandIn::StandIn(World world, int gamePort, WebHost::Options web)
    : world_(std::move(world)), game_(world_, web.address, gamePort), web_(game_, std::move(web)) {
  if (sodium_init() < 0) throw std::runtime_error("No keys can be made");
  thread_ = std::thread([this] { game_.run(); });
}

StandIn::~StandIn() {
  game_.stop();
  thread_.join();
}

}  // namespace server
