#pragma once

#include <string>
#include <vector>

#include "GameClass/DefineModule/CmdHandleDelegate.h"

/// Talks to the server for the friend store, which tells the screens.
class FriendNetManage : public CmdHandleDelegate {
 public:
  static constexpr int kModuleID = ModuleID::Friend;
  FriendNetManage() : CmdHandleDelegate(kModuleID) {}

  void GetFriendList_size(int start, int count);
  void AddFriend(int id);
  void DelFriend(int id);
  void GetNeighbors(bool wait);
  void ValidateFriend_pass(int id, bool accept);
  void GetFriendListByPeldaID(const std::vector<std::string>& accounts);
  void InviteFriendWithFB(const std::string& text);
  void GetFriendNum();

  void cmdHandle(CommandMessage* message) override;

 private:
  void GetFriendListBack(CommandMessage* message);
  void AddFriendNetBack(CommandMessage* message);
  void DelFriendBack(CommandMessage* message);
  void GetNeighborsBack(CommandMessage* message);
  void ValidateFriendBack(CommandMessage* message);
  void GetFriendNumBack(CommandMessage* message);
};
