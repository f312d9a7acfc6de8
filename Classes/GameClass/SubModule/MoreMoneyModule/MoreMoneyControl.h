#pragma once

#include <map>

#include "GameClass/DefineModule/BaseControl.h"

/// An offer of diamonds for money, or of gold or magicka for diamonds.
struct RechargeInfo {
  int offerID = 0;
  int kind = 0;
  float price = 0, amount = 0;
};

/// What the player can buy with money.
class MoreMoneyControl : public BaseControl {
 public:
  static constexpr int kModuleID = ModuleID::MoreMoney;
  MoreMoneyControl() : BaseControl(kModuleID) {}

  void AddRechargeInfo(const RechargeInfo& offer) { offers_[offer.offerID] = offer; }
  /// Null when absent.
  const RechargeInfo* GetRechargeInfo(int offerID) const {
    const auto offer = offers_.find(offerID);
    return offer == offers_.end() ? nullptr : &offer->second;
  }

 private:
  std::map<int, RechargeInfo> offers_;
};
