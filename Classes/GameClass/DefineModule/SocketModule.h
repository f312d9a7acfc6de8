#pragma once

#include <memory>

#include "GameClass/DefineModule/BaseManagerFactory.h"
#include "SingleInstance.h"

class CommandMessage;
class GeneralInit_Net;
class LoginNet;
struct NetCmdStr;

/// The net modules, and the way of each received command to them. Once registered they stay for the life of
/// the process, over all logins.
class SocketModule : public BaseManagerFactory {
 public:
  static SocketModule* SharedIntance() { return SingleInstance<SocketModule>::get(); }
  static void DestoryIntance() { SingleInstance<SocketModule>::destroy(); }

  SocketModule();
  ~SocketModule() override;

  void InitModule() { initAllManagers(); }
  void InitAfterLogin();
  /// Makes the handler of the player's first data; from the first call on it gets every command.
  void InitGeneralInitNet();
  void InitLoginNet();

  /// Routes a received command; it stays the caller's.
  void ManageNetCmdHandle(NetCmdStr* record);
  void dispatchCommandMessage(CommandMessage* message);

 private:
  std::unique_ptr<GeneralInit_Net> generalInitNet_;
  std::unique_ptr<LoginNet> loginNet_;
};

/// A feature's requests: `netModule<WorldMapNetModule>()`; null before the first login.
template <class T>
T* netModule() {
  return SocketModule::SharedIntance()->getManager<T>();
}
