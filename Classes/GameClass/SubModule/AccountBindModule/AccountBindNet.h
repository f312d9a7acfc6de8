#pragma once

#include "GameClass/DefineModule/CmdHandleDelegate.h"

/// The answers to the requests of `AccountBind_Control`.
class AccountBindNet : public CmdHandleDelegate {
 public:
  AccountBindNet() : CmdHandleDelegate(ModuleID::AccountBind) {}
  void cmdHandle(CommandMessage* message) override;

 private:
  void STC_GetBindAccount(CommandMessage* message);
  void STC_BindAccountBack(CommandMessage* message);
  void STC_DeleteBindAccount(CommandMessage* message);
};
