#pragma once

#include <string>
#include <vector>

#include "GameClass/DefineModule/CmdHandleDelegate.h"
#include "engine/base/Callback.h"

/// Players' public records, and what the player changes in his own.
class PlayerInfoModule : public CmdHandleDelegate {
 public:
  static constexpr int kModuleID = ModuleID::PlayerInfo;
  PlayerInfoModule() : CmdHandleDelegate(kModuleID) {}

  /// `done` hears whether the answer came; players that don't exist have no record then.
  void CTS_PlayersInfo(const std::vector<int>& ids, eng::Callback<bool> done = {});
  /// Covers the screen until the answer; "CREATE_ROLE_SUCCEED" follows when the role is there. Camp and icon
  /// count from 1. False when the request couldn't go out.
  bool CTS_CreatePlayer(const std::string& name, int camp, int icon);
  void CTS_ModifyPlayerIcon(int icon);
  void CTS_ModifyPlayerNickName(const std::string& name);
  void CTS_GetFBAppFriendInfo(const std::vector<std::string>& socialIds);

  void initModule() override;
  void cmdHandle(CommandMessage* message) override;

 private:
  struct Request {
    std::vector<int> ids;
    eng::Callback<bool> done;
  };

  void STC_PlayersInfoBack(CommandMessage* message);
  void STC_CreatePlayerBack(CommandMessage* message);
  void STC_ModifyPlayerIconBack(CommandMessage* message);
  void STC_ModifyPlayerNickNameBack(CommandMessage* message);
  void STC_GetFBAppFriendInfoBack(CommandMessage* message);

  void finish(std::vector<Request>::iterator request, bool arrived);

  std::vector<Request> requests_;  // still to be answered, oldest first
  int pendingIconId_ = 0;
};
