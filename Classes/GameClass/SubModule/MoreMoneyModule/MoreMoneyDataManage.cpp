#include "GameClass/SubModule/MoreMoneyModule/MoreMoneyDataManage.h"

#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MoreMoneyData/LocalMoreMoneyDataManage.h"

static float usualAmount(int offerID) {
  return localData<LocalMoreMoneyDataManage>()->GetRechargeToAmount(offerID);
}

const RechargeInfo* MoreMoneyDataManage::GetRechargeInfo(int offerID) const {
  const auto offer = offers_.find(offerID);
  return offer == offers_.end() ? nullptr : &offer->second;
}

bool MoreMoneyDataManage::IsDiscountRecharge(int offerID) const {
  const RechargeInfo* offer = GetRechargeInfo(offerID);
  return offer && offer->amount != usualAmount(offerID);
}

float MoreMoneyDataManage::GetRechargeDiscount(int offerID) const {
  const float usual = usualAmount(offerID);
  if (usual == 0 || !IsDiscountRecharge(offerID)) return 0;
  return (GetRechargeInfo(offerID)->amount - usual) / usual;
}
