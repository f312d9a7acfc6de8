#include "GameClass/SubModule/FriendModule/FriendInfoDataManage.h"

#include <algorithm>

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/FriendModule/FriendNetManage.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/PlayerInfoModule/PlayerInfoModule.h"
#include "LocalizedString.h"
#include "engine/base/Log.h"

namespace {

using Players = std::vector<friendsort>;

const friendsort* find(const Players& players, int id) {
  const auto found = std::ranges::find(players, id, &friendsort::playerId);
  return found == players.end() ? nullptr : &*found;
}

int idAt(const Players& players, int index) {
  return index >= 0 && index < int(players.size()) ? players[size_t(index)].playerId : 0;
}

bool add(Players& players, const friendsort& player) {
  if (find(players, player.playerId)) return false;
  players.push_back(player);
  return true;
}

bool remove(Players& players, int id) {
  return std::erase_if(players, [id](const friendsort& player) { return player.playerId == id; }) > 0;
}

/// Sorts them by what is known of them by now.
Players page(Players& players, int start, int count) {
  for (friendsort& player : players) {
    const PlayerInfo* info = playerData<GamePlayerInfoManage>()->GetPlayInfo(player.playerId);
    if (info) player = {player.playerId, info->lordLevel, info->secondaryKey};
  }
  std::ranges::stable_sort(players, std::greater(), [](const friendsort& player) {
    return std::pair(player.level, player.secondaryKey);
  });
  const int size = int(players.size()), first = std::clamp(start, 0, size);
  return {players.begin() + first, players.begin() + first + std::clamp(count, 0, size - first)};
}

const char* requestResult(unsigned char code) {
  switch (code) {
    case 0:
      return "成功发送好友请求!";
    case 3:
      return "该玩家不存在!";
    case 4:
      return "不能添加自己为好友!";
    case 5:
      return "已达最大好友数!";
    case 6:
      return "自己的ID不存在!";
    case 7:
      return "该玩家已是你的好友!";
    case 8:
      return "已经请求过,待对方验证!";
    case 10:
      return "添加好友失败!";
    case 12:
      return "验证失败!";
    default:
      return "添加好友失败,请重试!";
  }
}

}  // namespace

void FriendInfoDataManage::InitFriendList() {
  constexpr int kPage = 100;
  const int start = std::max(friendCount_ - kPage, 0);
  eng::log("get friend list start:%d size:%d\n", start, kPage);
  netModule<FriendNetManage>()->GetFriendList_size(start, kPage);
}

int FriendInfoDataManage::GetFriendPlayID(int index) const {
  return idAt(friends_, index);
}

const friendsort* FriendInfoDataManage::GetFriendInfo(int id) const {
  return find(friends_, id);
}

bool FriendInfoDataManage::AddFriend(int id, int level, int secondaryKey) {
  return add(friends_, {id, level, secondaryKey});
}

bool FriendInfoDataManage::DeleteFriendInLocate(int id) {
  return remove(friends_, id);
}

std::vector<friendsort> FriendInfoDataManage::GetFriendList(int start, int count) {
  return page(friends_, start, count);
}

void FriendInfoDataManage::RequestAddFriend(int id) {
  netModule<FriendNetManage>()->AddFriend(id);
}

bool FriendInfoDataManage::RemoveFriend(int id) {
  if (!find(friends_, id)) return false;
  netModule<FriendNetManage>()->DelFriend(id);
  return true;
}

void FriendInfoDataManage::ValidateFriend(int id, bool accept) {
  netModule<FriendNetManage>()->ValidateFriend_pass(id, accept);
}

bool FriendInfoDataManage::AddQQFriend(int id, int level, int secondaryKey) {
  if (find(friends_, id) || !add(platformFriends_, {id, level, secondaryKey})) return false;
  eng::log("playID = %d, 添加到QQ好友队列中", id);
  return true;
}

int FriendInfoDataManage::GetEnemyPlayID(int index) const {
  return idAt(enemies_, index);
}

const friendsort* FriendInfoDataManage::GetEnemyInfo(int id) const {
  return find(enemies_, id);
}

bool FriendInfoDataManage::AddEnemy(int id, int level, int secondaryKey) {
  return add(enemies_, {id, level, secondaryKey});
}

bool FriendInfoDataManage::RemoveEnemy(int id) {
  return remove(enemies_, id);
}

std::vector<friendsort> FriendInfoDataManage::GetEnemyList(int start, int count) {
  return page(enemies_, start, count);
}

void FriendInfoDataManage::InitNeighborsData() {
  netModule<FriendNetManage>()->GetNeighbors(neighbors_.empty());
}

bool FriendInfoDataManage::AddNeighbor(int id) {
  if (std::ranges::count(neighbors_, id) > 0) return false;
  neighbors_.push_back(id);
  return true;
}

std::vector<int> FriendInfoDataManage::GetNotInitPlayerInfoIdList(FriendInfoDataType type) const {
  std::vector<int> ids;
  if (type == FriendInfoNeighbors) {
    ids = neighbors_;
  } else {
    for (const friendsort& player : type == FriendInfoFriends ? friends_ : enemies_)
      ids.push_back(player.playerId);
  }
  std::erase_if(ids, [](int id) { return playerData<GamePlayerInfoManage>()->GetPlayInfo(id) != nullptr; });
  return ids;
}

void FriendInfoDataManage::InitPlayerInfo(FriendInfoDataType type) {
  const std::vector<int> players = GetNotInitPlayerInfoIdList(type);
  if (!players.empty()) netModule<PlayerInfoModule>()->CTS_PlayersInfo(players);
}

void FriendInfoDataManage::AddFriendBack(unsigned char code) {
  AlertTell(LocalizedString(requestResult(code)));
  if (listener) listener->AddFriendBack(code);
}

void FriendInfoDataManage::LoadFriendListBack(unsigned char code) {
  if (listener) listener->LoadFriendListBack(code);
}

void FriendInfoDataManage::InitNeighborsBack(unsigned char code) {
  if (listener) listener->LoadNeighborsListBack(code);
}

void FriendInfoDataManage::clearData() {
  friends_.clear();
  platformFriends_.clear();
  enemies_.clear();
  neighbors_.clear();
}
