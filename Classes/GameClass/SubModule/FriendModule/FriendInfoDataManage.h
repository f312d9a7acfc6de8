#pragma once

#include <vector>

#include "GameClass/DefineModule/BaseManager.h"
#include "engine/base/Callback.h"

struct friendsort {
  int playerId = 0;
  int level = 0;  ///< the lord's; 0 until known
  int secondaryKey = 0;
};

enum FriendInfoDataType { FriendInfoFriends = 0, FriendInfoEnemies = 1, FriendInfoNeighbors = 2 };

/// Hears how the friend store's requests ended: 0 for success, else the server's error.
class FriendDataManageDelegate {
 public:
  virtual void AddFriendBack(unsigned char code) {}
  virtual void LoadFriendListBack(unsigned char code) {}
  virtual void LoadNeighborsListBack(unsigned char code) {}

 protected:
  ~FriendDataManageDelegate() = default;
};

/// The player's friends, and others whom he may want to know. The server has the friends: its list replaces
/// this one whenever a friendship is made or ended elsewhere, and `LoadFriendListBack` tells of it.
class FriendInfoDataManage : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::Friend;
  FriendInfoDataManage() : BaseManager(kModuleID) {}

  /// The one screen that waits for answers.
  eng::Listener<FriendDataManageDelegate> listener;

  // Friends

  /// Asks the server for them.
  void InitFriendList();
  void SetFriendSize(int total) { friendCount_ = total; }
  int GetFriendSize() const { return int(friends_.size()); }
  /// 0 outside the list.
  int GetFriendPlayID(int index) const;
  /// Null for who is none. Valid until the list changes.
  const friendsort* GetFriendInfo(int id) const;
  /// False when he is one already.
  bool AddFriend(int id, int level, int secondaryKey);
  bool DeleteFriendInLocate(int id);
  /// As many as there are from there on, the highest level first.
  std::vector<friendsort> GetFriendList(int start, int count);

  /// Asks the player to be a friend; an alert tells how that went.
  void RequestAddFriend(int id);
  /// False when he is none. He stays until the server has agreed.
  bool RemoveFriend(int id);
  /// Answers who asked to be a friend.
  void ValidateFriend(int id, bool accept);

  // Friends from a social platform

  bool AddQQFriend(int id, int level, int secondaryKey);
  const std::vector<friendsort>& GetQQFriendList() const { return platformFriends_; }

  // Enemies

  int GetEnemySize() const { return int(enemies_.size()); }
  int GetEnemyPlayID(int index) const;
  const friendsort* GetEnemyInfo(int id) const;
  bool AddEnemy(int id, int level, int secondaryKey);
  bool RemoveEnemy(int id);
  std::vector<friendsort> GetEnemyList(int start, int count);

  // Neighbours: players whom the server proposes

  /// Asks for them as they are now; the player waits only where none are known. `LoadNeighborsListBack`
  /// follows.
  void InitNeighborsData();
  const std::vector<int>& GetNeighborList() const { return neighbors_; }
  int GetNeighborNumber() const { return int(neighbors_.size()); }
  bool AddNeighbor(int id);
  void ClearNeighbors() { neighbors_.clear(); }

  std::vector<int> GetNotInitPlayerInfoIdList(FriendInfoDataType type) const;
  /// Fetches the public records that are missing.
  void InitPlayerInfo(FriendInfoDataType type);

  // The net module tells how the requests ended.

  void AddFriendBack(unsigned char code);
  void LoadFriendListBack(unsigned char code);
  void InitNeighborsBack(unsigned char code);

  void clearData() override;

 private:
  int friendCount_ = 0;  // as the server counts them
  std::vector<friendsort> friends_, platformFriends_, enemies_;
  std::vector<int> neighbors_;
};
