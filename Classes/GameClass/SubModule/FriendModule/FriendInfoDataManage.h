#pragma once

#include <vector>

#include "GameClass/DefineModule/BaseManager.h"

struct friendsort {
  int playerId = 0;
  int level = 0;
  int secondaryKey = 0;
};

/// The player's friends.
class FriendInfoDataManage : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::Friend;
  FriendInfoDataManage() : BaseManager(kModuleID) {}

  /// A friend from a social platform.
  void AddQQFriend(int id, int level, int secondaryKey) {
    platformFriends_.push_back({id, level, secondaryKey});
  }
  const std::vector<friendsort>& GetQQFriendList() const { return platformFriends_; }
  void clearData() override { platformFriends_.clear(); }

 private:
  std::vector<friendsort> platformFriends_;
};
