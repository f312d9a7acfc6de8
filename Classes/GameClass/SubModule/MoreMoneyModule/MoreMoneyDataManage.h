#pragma once

#include <map>

#include "GameClass/DefineModule/BaseDataProperty.h"

/// An offer of diamonds for money, or of gold or magicka for diamonds.
struct RechargeInfo {
  enum Kind { Gold = 0, Diamonds = 1, Magicka = 2 };  ///< what the player gets

  int offerID = 0;
  int kind = 0;
  float price = 0, amount = 0;

  bool operator==(const RechargeInfo&) const = default;
};

/// What the server's store sells, by the offers' ids.
class MoreMoneyDataManage : public BaseDataProperty {
 public:
  static constexpr int kModuleID = ModuleID::MoreMoney;
  /// The player chooses how much. No screen lists it.
  static constexpr int kFreeAmount = 99;
  MoreMoneyDataManage() : BaseDataProperty(kModuleID) {}

  const std::map<int, RechargeInfo>& GetRechargeInfoList() const { return offers_; }
  void AddRechargeInfo(const RechargeInfo& offer) { offers_[offer.offerID] = offer; }
  /// False when absent.
  bool RemoveRechargeInfo(int offerID) { return offers_.erase(offerID) > 0; }
  /// Null when absent.
  const RechargeInfo* GetRechargeInfo(int offerID) const;

  /// Whether the offer gives something else than the tables say.
  bool IsDiscountRecharge(int offerID) const;
  /// How much more it gives, as a part of what the tables say; 0 when they know no amount.
  float GetRechargeDiscount(int offerID) const;

  void setValidateKey(int key) { validateKey_ = key; }
  int getValidateKey() const { return validateKey_; }

 private:
  std::map<int, RechargeInfo> offers_;
  int validateKey_ = 0;
};
