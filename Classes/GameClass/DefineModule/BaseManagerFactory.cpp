#include "GameClass/DefineModule/BaseManagerFactory.h"

#include <utility>

#include "engine/base/Log.h"

using namespace eng;

BaseManagerFactory::~BaseManagerFactory() {
  BaseManagerFactory::deleteAllManager();
}

bool BaseManagerFactory::addManager(Ref<BaseManager> manager) {
  const int id = manager->getModuleID();
  if (managers_.try_emplace(id, std::move(manager)).second) return true;
  log("ERROR!!! 模块%d添加失败", id);
  return false;
}

BaseManager* BaseManagerFactory::getManager(int moduleID) {
  const auto found = managers_.find(moduleID);
  return ENG_CHECK(found != managers_.end(), "没有找到模块ID所对应的管理类") ? found->second.get() : nullptr;
}

void BaseManagerFactory::initAllManagers() {
  forEach([](BaseManager* manager) { manager->initModule(); });
}

void BaseManagerFactory::clearAllManager() {
  forEach([](BaseManager* manager) { manager->clearData(); });
}

void BaseManagerFactory::deleteAllManager() {
  // A module that looks up another one while it is destroyed finds none.
  const auto gone = std::exchange(managers_, {});
}
