#pragma once

#include <vector>

#include "GameClass/DefineModule/CmdHandleDelegate.h"

/// Sends the player's caravan out and calls it back. How it travels comes with the city's data.
class BusinessNetModule : public CmdHandleDelegate {
 public:
  static constexpr int kModuleID = ModuleID::Business;
  BusinessNetModule() : CmdHandleDelegate(kModuleID) {}

  /// To the cities of these players.
  void CTS_StartBusiness(const std::vector<int>& targets);
  void CTS_CancelBusiness();

  void cmdHandle(CommandMessage* message) override;

 private:
  void STC_StartBusinessBack(CommandMessage* message);
  void STC_CancelBusinessBack(CommandMessage* message);
};
