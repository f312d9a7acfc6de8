#pragma once

#include <map>

#include "GameClass/DefineModule/BaseManager.h"

/// A registry: owns modules by id. Every walk goes in ascending id; modules may leave the registry meanwhile.
class BaseManagerFactory {
 public:
  BaseManagerFactory() = default;
  BaseManagerFactory(const BaseManagerFactory&) = delete;
  BaseManagerFactory& operator=(const BaseManagerFactory&) = delete;

  /// False when the id is taken; a refused module that nobody else holds is destroyed.
  virtual bool addManager(eng::Ref<BaseManager> manager);
  /// Null when absent.
  virtual BaseManager* getManager(int moduleID);
  virtual ~BaseManagerFactory();
  virtual void initAllManagers();
  virtual void deleteAllManager();
  virtual void clearAllManager();

  /// The module as the class that the caller expects; null when absent or of another class. A class that
  /// names its own `kModuleID` needs no id.
  template <class T>
  T* getManager(int moduleID = T::kModuleID) {
    return dynamic_cast<T*>(getManager(moduleID));
  }

 protected:
  template <class F>
  void forEach(F visit) {
    const auto managers = managers_;
    for (const auto& [id, manager] : managers) visit(manager.get());
  }

 private:
  std::map<int, eng::Ref<BaseManager>> managers_;
};
