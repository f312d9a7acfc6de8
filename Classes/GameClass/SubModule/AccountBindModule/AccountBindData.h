#pragma once

#include <string>

#include "GameClass/DefineModule/BaseManager.h"

enum AccountBindType { kBindingUnknown = 0, kNotBound = 1, kBound = 2 };

/// The e-mail account that a guest has bound to the player. A new load of the city leaves it as it is.
class AccountBindData : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::AccountBind;
  AccountBindData() : BaseManager(kModuleID) {}

  void SetBindAccount(const std::string& account, const std::string& password) {
    account_ = account;
    password_ = password;
  }
  const std::string& GetBindAccount() const { return account_; }
  /// As the server sent it.
  const std::string& GetBindPassword() const { return password_; }
  AccountBindType GetBindType() const { return type_; }
  void SetBindType(AccountBindType type) { type_ = type; }

 private:
  AccountBindType type_ = kBindingUnknown;
  std::string account_, password_;
};
