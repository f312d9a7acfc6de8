#pragma once

#include <utility>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/BusinessModule/BusinessData.h"

/// What a screen for caravans calls.
class CBusinessModule {
 public:
  void StartBusiness(BusinessInfo trip) { data()->AddNewBusinessInfo(std::move(trip)); }
  void CancelBusiness() { data()->CancelBusiness(); }
  void BusinessEnd(int income) { data()->BusinessIncome(income); }
  void Update() {}

 private:
  static BusinessData* data() { return playerData<BusinessData>(); }
};
