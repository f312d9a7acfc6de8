/*
 * Answers questions about the VIP membership from one stored record and a set of received gift
 * ids. VIPNetModule fills both when the server replies, so after RefreshVIP the answers stay those
 * of an empty record until then. The level and the gift aren't stored but looked up from the
 * points at each call.
 */
#include "GameClass/SubModule/VIPModule/VIPManager.h"

#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/VipData/LocalVipData.h"
#include "GameClass/SubModule/VIPModule/VIPNetModule.h"

bool VIPManager::IsVIP(int player) const {
  return player == own_.id && own_.active;
}

int VIPManager::GetVIPLevel(int player) const {
  return player == own_.id ? localData<LocalVipData>()->GetVIPLevel(own_.points) : 0;
}

int VIPManager::VIPPoint(int player) const {
  return player == own_.id ? own_.points : 0;
}

int VIPManager::VIPRestTime(int player) const {
  if (!IsVIP(player)) return 0;
  return int((own_.end - CGamePlayer::SharedIntance()->GetRemoteTime()).time());
}

bool VIPManager::GetVipBonusData(VIP_Bonus kind, int& value) const {
  const int player = GeneralDataManage::sharedInstance()->GetPlayID();
  const bool active = IsVIP(player);
  // value is written in either case, so a caller may add it without looking at the result.
  value = active ? localData<LocalVipData>()->GetVIPProperty(GetVIPLevel(player), kind) : 0;
  return active;
}

static const CVIPGift* giftFor(int points) {
  return localData<LocalVipData>()->GetVIPGiftNow(points);
}

bool VIPManager::IsCanGetVIPGift(int player) const {
  const CVIPGift* gift = IsVIP(player) ? giftFor(own_.points) : nullptr;
  return gift && !IsGetVIPGift(gift->id, player);
}

bool VIPManager::GetVIPGift(int player) {
  if (!IsCanGetVIPGift(player)) return false;
  // The gift isn't marked here: VIPNetModule adds its id once the server has agreed, and until
  // then it still counts as waiting.
  netModule<VIPNetModule>()->GetVIPGift(giftFor(own_.points)->id);
  return true;
}

void VIPManager::ClearData() {
  own_ = {};
  received_.clear();
}

void VIPManager::RefreshVIP() {
  // Cleared first because replies only ever add gift ids; old ones would otherwise stay.
  ClearData();
  netModule<VIPNetModule>()->GetVIPInfo();
}
