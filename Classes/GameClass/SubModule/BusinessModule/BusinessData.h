#pragma once

#include <optional>

#include "GameClass/DefineModule/BaseDataProperty.h"
#include "GameClass/SubModule/BusinessModule/BusinessInfo.h"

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

  void updateModule(float dt) override;
  void clearData() override;

 private:
  std::optional<BusinessInfo> trip_;
  bool underWay_ = false;
};
