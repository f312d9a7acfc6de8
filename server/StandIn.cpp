#include "server/StandIn.h"

#include <sodium.h>

#include "GameClass/LocalDataModule/CLocalDataBaseOperator.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "engine/base/Files.h"

namespace server {

void loadTables() {
  LocalDataManage::SharedIntance()->ResetData();
  if (!CLocalDataBaseOperator().InitModule())
    throw std::runtime_error("The tables can't be unpacked into " + eng::files::writablePath());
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
