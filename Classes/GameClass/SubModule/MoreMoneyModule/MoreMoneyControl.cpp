#include "GameClass/SubModule/MoreMoneyModule/MoreMoneyControl.h"

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/SubModule/QuestModule/TaskDataProvideModule.h"
#include "GameFunction.h"

constexpr int kStoreGroup = 0x1017;

void MoreMoneyControl::GetRechargeInfoList() {
  ask(kStoreGroup, 1);
}

void MoreMoneyControl::GetValidateKey() {
  ask(kStoreGroup, 3);
}

void MoreMoneyControl::Recharge(int offerID, float amount) {
  if (offerID == MoreMoneyDataManage::kFreeAmount) {
    ask(kStoreGroup, 5, i32(offerID), f32(amount));
  } else {
    ask(kStoreGroup, 5, i32(offerID));
  }
}

void MoreMoneyControl::RechargeComplete(int result, int offerID, int amount) {
  constexpr int kSmallGift = 5;  // comes without a word
  if (result == 1) tell("充值信息ID不存在");
  if (result == 2) tell("充值玩家ID不存在");
  if (result != 0 || !AddMoney(offerID, amount)) return;
  if (amount != kSmallGift) tell("充值成功");
  playWAV("Sound/obtain_gold.wav");
}

bool MoreMoneyControl::AddMoney(int offerID, int amount) {
  auto* ledger = controlModule<TaskDataProvideModule>();
  const RechargeInfo* offer = playerData<MoreMoneyDataManage>()->GetRechargeInfo(offerID);
  // A new connection has forgotten the offers while the player paid.
  const bool isPaid = !offer || offer->kind == RechargeInfo::Diamonds;
  if (isPaid) {
    const bool told = !offer || offerID == MoreMoneyDataManage::kFreeAmount;
    ledger->ObtainResource(Property::Diamonds, told ? amount : int(offer->amount));
    return true;
  }
  if (offer->kind != RechargeInfo::Gold && offer->kind != RechargeInfo::Magicka) return false;
  if (!ledger->UseResource(Property::Diamonds, int(offer->price))) return false;
  ledger->ObtainResource(offer->kind == RechargeInfo::Gold ? Property::Gold : Property::Magicka,
                         int(offer->amount));
  return true;
}

bool MoreMoneyControl::IsEnoughToExchange(int offerID) const {
  const RechargeInfo* offer = playerData<MoreMoneyDataManage>()->GetRechargeInfo(offerID);
  const float held = controlModule<TaskDataProvideModule>()->GetResourceCount(Property::Diamonds);
  return offer && float(int(held)) >= offer->price;
}
