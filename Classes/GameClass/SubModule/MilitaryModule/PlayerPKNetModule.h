#pragma once

#include "GameClass/DefineModule/CmdHandleDelegate.h"

/// The arena's list and its fights.
class PlayerPKNetModule : public CmdHandleDelegate {
 public:
  static constexpr int kModuleID = ModuleID::PlayerKill;
  PlayerPKNetModule() : CmdHandleDelegate(kModuleID) {}

  void CTS_RequestPKList();
  void CTS_SEND_PKBattle_Begin(int opponent, int value);

  void cmdHandle(CommandMessage* message) override;

 private:
  void STC_RequestPKListBack(CommandMessage* message);
  void STC_GET_PKBattle_Begin_Back(CommandMessage* message);
};
