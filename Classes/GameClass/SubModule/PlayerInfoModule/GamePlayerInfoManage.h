#pragma once

#include <map>

#include "GameClass/DefineModule/BaseManager.h"
#include "GameClass/SubModule/PlayerInfoModule/PlayerInfo.h"

/// The public records of the players that the game has heard of, the own one among them. A record stays where
/// it is until the next login.
class GamePlayerInfoManage : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::PlayerInfo;
  GamePlayerInfoManage() : BaseManager(kModuleID) {}

  /// Null when unknown.
  PlayerInfo* GetPlayInfo(int id);
  /// Whether his whole record is here, not only his place.
  bool IsKnown(int id);
  /// The logged-in player's.
  PlayerInfo* GetOwnInfo();
  int GetPlayCount() const { return int(players_.size()); }
  /// In the order of the ids; null outside.
  PlayerInfo* GetPlayInfoByIndex(int index);
  /// Keeps a copy, in place of what was known.
  void AddPlayInfo(const PlayerInfo& info);
  /// A player known by nothing but his place gets a record too.
  void SetPlayerCoordinate(int id, int x, int y);
  void DeleteAll();

  // Friends of a social platform whose records came before any other of theirs are kept apart.

  bool fbFriendAdded(const std::string& socialId) const;
  void AddFBFriendInfo(const PlayerInfo& info);
  PlayerInfo* GetPlayerInfoByFUID(const std::string& socialId);

 private:
  std::map<int, PlayerInfo> players_, socialPlayers_;
};
