#pragma once

#include "GameClass/DefineModule/CmdHandleDelegate.h"

/// Asks the server for the player's VIP membership.
class VIPNetModule : public CmdHandleDelegate {
 public:
  static constexpr int kModuleID = ModuleID::VIP;
  VIPNetModule() : CmdHandleDelegate(kModuleID) {}

  void GetVIPInfo();
  void cmdHandle(CommandMessage* message) override;

 private:
  void GetVIPInfoBack(CommandMessage* message);
};
