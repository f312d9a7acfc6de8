#include "GameClass/DefineModule/BaseManagerFactory.h"

#include <cstdio>
#include <utility>

using namespace eng;

BaseManagerFactory::~BaseManagerFactory() {
  BaseManagerFactory::deleteAllManager();
}

bool BaseManagerFactory::addManager(Ref<BaseManager> manager) {
  const int id = manager->getModuleID();
  if (managers_.try_emplace(id, std::move(manager)).second) return true;
  std::fprintf(stderr, "ERROR!!! 模块%d添加失败\n", id);
  return false;
}

BaseManager* BaseManagerFactory::getManager(int moduleID) {
  const auto found = managers_.find(moduleID);
  if (found == managers_.end()) std::fprintf(stderr, "没有找到模块ID所对应的管理类\n");
  return found == managers_.end() ? nullptr : found->second.get();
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
