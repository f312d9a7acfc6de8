#pragma once

#include "GameClass/DefineModule/CmdHandleDelegate.h"

/// Asks the server for the player's VIP membership and its gifts.
class VIPNetModule : public CmdHandleDelegate {
 public:
  static constexpr int kModuleID = ModuleID::VIP;
  VIPNetModule() : CmdHandleDelegate(kModuleID) {}

  void GetVIPInfo();
  void GetVIPGift(int gift);
  void cmdHandle(CommandMessage* message) override;

 private:
  void GetVIPInfoBack(CommandMessage* message);
  void GetVIPGiftBack(CommandMessage* message);
};
