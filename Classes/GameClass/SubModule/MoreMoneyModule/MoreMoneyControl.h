#pragma once

#include "GameClass/DefineModule/BaseControl.h"
#include "GameClass/SubModule/MoreMoneyModule/MoreMoneyDataManage.h"

/// Credits what the store has sold, once the server tells of it.
class MoreMoneyControl : public BaseControl {
 public:
  static constexpr int kModuleID = ModuleID::MoreMoney;
  MoreMoneyControl() : BaseControl(kModuleID) {}

  /// Asks for the offers.
  void GetRechargeInfoList();
  void GetValidateKey();
  /// The amount counts for the free one alone.
  void Recharge(int offerID, float amount);

  /// What the server says of a payment: 0 done, 1 offer unknown, 2 player unknown.
  void RechargeComplete(int result, int offerID, int amount);
  /// False, and nothing changes, when it can't be: an exchange takes diamonds.
  bool AddMoney(int offerID, int amount);
  bool IsEnoughToExchange(int offerID) const;
};
