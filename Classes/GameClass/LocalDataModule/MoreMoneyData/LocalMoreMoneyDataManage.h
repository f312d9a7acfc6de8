#pragma once

#include "GameClass/DefineModule/BaseManager.h"
#include "GameClass/LocalDataModule/LocalTable.h"

/// The base amounts of the recharge offers. What the server gives beyond it is a bonus.
class LocalMoreMoneyDataManage : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::MoreMoney;
  LocalMoreMoneyDataManage() : BaseManager(kModuleID) {}

  /// False, and the first amount stays, when the offer has one.
  bool AddRechargeToAmount(int offerID, float amount) { return amounts_.try_emplace(offerID, amount).second; }
  /// 0 when absent.
  float GetRechargeToAmount(int offerID) const {
    const float* amount = find(amounts_, offerID);
    return amount ? *amount : 0;
  }

 private:
  std::map<int, float> amounts_;
};
