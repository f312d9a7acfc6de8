#pragma once

#include <optional>

#include "GameClass/DefineModule/BaseDataProperty.h"
#include "GameClass/SubModule/BusinessModule/BusinessInfo.h"

/// What a trip brings.
enum BusinessType { BusinessUsual = 1 };

/// The player's caravan. Its last trip stays known when it is over.
class BusinessData : public BaseDataProperty {
 public:
  static constexpr int kModuleID = ModuleID::Business;
  BusinessData() : BaseDataProperty(kModuleID) {}

  /// The caravan sets out, in place of any other.
  void AddNewBusinessInfo(BusinessInfo trip);
  /// Null when there was none.
  const BusinessInfo* GetBusinessInfo() const { return trip_ ? &*trip_ : nullptr; }
  bool isBusinessing() const { return underWay_; }
  void CancelBusiness() { underWay_ = false; }
  /// The caravan is back. It brings nothing yet.
  void BusinessIncome(int income) { underWay_ = false; }
  /// Whether the player may send one out.
  bool EnableBussiness() const { return false; }

  // The way to other players' cities takes no time yet.
  int TwoCityDistance(int player) const { return 0; }
  /// In seconds.
  int TwoCityCostTime(int player) const { return TwoCityDistance(player) * 180; }
  /// Of the whole trip, as far as its players are known.
  int CalcucateTime() const;
  int CalcucateMoney(BusinessType type) const { return 0; }

  void updateModule(float dt) override;
  void clearData() override;

 private:
  std::optional<BusinessInfo> trip_;
  bool underWay_ = false;
};
