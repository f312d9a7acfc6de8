#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"

#include <algorithm>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/FriendModule/FriendInfoDataManage.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace {
PlayerInfo* find(std::map<int, PlayerInfo>& players, int id) {
  const auto found = players.find(id);
  return found == players.end() ? nullptr : &found->second;
}

auto findBySocialId(auto& players, const std::string& socialId) {
  return std::ranges::find(players, socialId, [](const auto& entry) { return entry.second.socialId; });
}

/// As long as a record's texts may be.
PlayerInfo cut(PlayerInfo info) {
  info.nickname = eng::cutUtf8(info.nickname, 63);
  info.allianceName = eng::cutUtf8(info.allianceName, 25);
  info.socialId = eng::cutUtf8(info.socialId, 63);
  return info;
}
}  // namespace

PlayerInfo* GamePlayerInfoManage::GetPlayInfo(int id) {
  if (players_.empty()) return nullptr;
  PlayerInfo* info = find(players_, id);
  return info ? info : find(socialPlayers_, id);
}

bool GamePlayerInfoManage::IsKnown(int id) {
  const PlayerInfo* info = GetPlayInfo(id);
  return info && !info->placeOnly;
}

PlayerInfo* GamePlayerInfoManage::GetOwnInfo() {
  return GetPlayInfo(GeneralDataManage::sharedInstance()->GetPlayID());
}

PlayerInfo* GamePlayerInfoManage::GetPlayInfoByIndex(int index) {
  if (index >= 0 && index < GetPlayCount()) return &std::next(players_.begin(), index)->second;
  eng::log("Can't Get index = %d friend info\n", index);
  return nullptr;
}

void GamePlayerInfoManage::AddPlayInfo(const PlayerInfo& info) {
  if (info.playerId == 0) return;
  PlayerInfo* known = GetPlayInfo(info.playerId);
  (known ? *known : players_[info.playerId]) = cut(info);
}

void GamePlayerInfoManage::SetPlayerCoordinate(int id, int x, int y) {
  if (id == 0) return;
  PlayerInfo* info = GetPlayInfo(id);
  if (!info) {
    info = &players_[id];
    info->playerId = id;
    info->camp = 1;
    info->placeOnly = true;
  }
  info->cellX = x;
  info->cellY = y;
}

void GamePlayerInfoManage::DeleteAll() {
  players_.clear();
  socialPlayers_.clear();
}

bool GamePlayerInfoManage::fbFriendAdded(const std::string& socialId) const {
  return findBySocialId(players_, socialId) != players_.end();
}

void GamePlayerInfoManage::AddFBFriendInfo(const PlayerInfo& info) {
  if (info.playerId == 0) return;
  if (PlayerInfo* known = GetPlayInfo(info.playerId)) {
    *known = cut(info);
    return;
  }
  socialPlayers_[info.playerId] = cut(info);
  playerData<FriendInfoDataManage>()->AddQQFriend(info.playerId, info.lordLevel, info.secondaryKey);
}

PlayerInfo* GamePlayerInfoManage::GetPlayerInfoByFUID(const std::string& socialId) {
  const auto found = findBySocialId(socialPlayers_, socialId);
  return found == socialPlayers_.end() ? nullptr : &found->second;
}
