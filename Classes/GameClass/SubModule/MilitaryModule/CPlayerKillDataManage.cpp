#include "GameClass/SubModule/MilitaryModule/CPlayerKillDataManage.h"

#include <algorithm>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"

std::vector<PlayerKillInfo> CPlayerKillDataManage::getPKList() const {
  return {entries_.begin() + (entries_.empty() ? 0 : 1), entries_.end()};
}

PlayerKillInfo* CPlayerKillDataManage::getPKInfo(int player) {
  const auto entry = std::ranges::find(entries_, player, &PlayerKillInfo::playerID);
  return entry == entries_.end() ? nullptr : &*entry;
}

bool CPlayerKillDataManage::deletePKInfo(int player) {
  const auto entry = std::ranges::find(entries_, player, &PlayerKillInfo::playerID);
  if (entry == entries_.end()) return false;
  entries_.erase(entry);
  return true;
}

std::vector<int> CPlayerKillDataManage::GetPKNotInitPlayerInfoList() const {
  std::vector<int> unknown;
  for (const PlayerKillInfo& entry : entries_)
    if (!playerData<GamePlayerInfoManage>()->IsKnown(entry.playerID)) unknown.push_back(entry.playerID);
  return unknown;
}

void CPlayerKillDataManage::Update() {
  if (timeCount_ != 0) ++timeCount_;
  if (coolDown_ > 0) --coolDown_;
}
