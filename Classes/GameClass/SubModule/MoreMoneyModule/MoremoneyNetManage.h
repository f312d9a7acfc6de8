#pragma once

#include "GameClass/DefineModule/CmdHandleDelegate.h"

/// Hears of the store's offers and of what was paid.
class MoremoneyNetManage : public CmdHandleDelegate {
 public:
  static constexpr int kModuleID = ModuleID::MoreMoney;
  MoremoneyNetManage() : CmdHandleDelegate(kModuleID) {}

  void cmdHandle(CommandMessage* message) override;

 private:
  void GetRechargeInfoListBack(CommandMessage* message);
  void GetValidateKeyBack(CommandMessage* message);
  void RechargeBack(CommandMessage* message);
};
