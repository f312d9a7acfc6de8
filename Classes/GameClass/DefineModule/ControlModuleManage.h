#pragma once

#include "GameClass/DefineModule/BaseManagerFactory.h"
#include "SingleInstance.h"

/// The controls of the logged-in player.
class ControlModuleManage : public BaseManagerFactory {
 public:
  static ControlModuleManage* SharedIntance() { return SingleInstance<ControlModuleManage>::get(); }
  static void DestoryIntance() { SingleInstance<ControlModuleManage>::destroy(); }

  void InitModule();
  void Update(float dt);
};

/// A feature's logic: `controlModule<LordControl>()`; null before the first login.
template <class T>
T* controlModule() {
  return ControlModuleManage::SharedIntance()->getManager<T>();
}
