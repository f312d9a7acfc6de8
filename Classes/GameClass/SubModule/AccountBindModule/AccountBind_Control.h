#pragma once

#include <string>

#include "GameClass/DefineModule/BaseControl.h"

/// Asks for, makes and removes the binding of an e-mail account to a guest's player. Each answer changes
/// `AccountBindData` and is told by a notification: "GET_ACCOUNTBIND_BACK", "BIND_ACCOUNT_BACK",
/// "DEL_ACCOUNT_BIND_BACK".
class AccountBind_Control : public BaseControl {
 public:
  static constexpr int kModuleID = ModuleID::AccountBind;
  AccountBind_Control() : BaseControl(kModuleID) {}

  void CTS_SendGetAccountBind();
  /// The password as it travels: enciphered.
  void CTS_SendAccountBind(const char* account, const char* password);
  void CTS_SendDeleteAccountBind();

  /// Without an account (null) nothing is bound.
  void SetBindAccount(const char* account, const char* password);
  void GetBindAccount(std::string& account, std::string& password) const;
};
