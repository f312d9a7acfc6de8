#include "GameClass/SubModule/PlayerInfoModule/PlayerInfoModule.h"

#include <algorithm>
#include <utility>

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapDataManage.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "engine/base/Log.h"

namespace {
std::vector<PlayerInfo> readRecords(CommandMessage* message) {
  return message->ReadList(message->ReadInt(), [message] {
    PlayerInfo info;
    info.playerId = message->ReadInt();
    info.nickname = message->ReadString();
    info.iconId = message->ReadByte();
    info.allianceName = message->ReadString();
    info.camp = message->ReadByte();
    info.lordLevel = message->ReadShort();
    info.secondaryKey = message->ReadInt();
    info.cityLevel = message->ReadByte();
    info.civilization = message->ReadInt();
    info.cellX = message->ReadShort();
    info.cellY = message->ReadShort();
    info.state = message->ReadByte();
    info.castleType = message->ReadShort();
    info.castleValue = message->ReadShort();
    info.vipPoints = message->ReadCount();
    info.vipFlag = message->ReadByte();
    info.socialId = message->ReadString();
    return info;
  });
}

}  // namespace

void PlayerInfoModule::initModule() {
  while (!requests_.empty()) finish(requests_.begin(), false);  // the last connection's
}

void PlayerInfoModule::CTS_PlayersInfo(const std::vector<int>& ids, eng::Callback<bool> done) {
  requests_.push_back({ids, std::move(done)});
  if (!send(0x1012, 20, List<i32, i32>(ids.begin(), ids.end()))) finish(std::prev(requests_.end()), false);
}

bool PlayerInfoModule::CTS_CreatePlayer(const std::string& name, int camp, int icon) {
  return ask(0x1012, 3, name, u8(camp), u8(icon));
}

void PlayerInfoModule::CTS_ModifyPlayerIcon(int icon) {
  pendingIconId_ = icon;
  send(0x1012, 5, u8(icon));
}

void PlayerInfoModule::CTS_ModifyPlayerNickName(const std::string& name) {
  send(0x1012, 7, name);
}

void PlayerInfoModule::CTS_GetFBAppFriendInfo(const std::vector<std::string>& socialIds) {
  eng::log("请求QQ好友的信息列表，不包含游戏的好友\n");
  send(0x1012, 22, List<i32, std::string>(socialIds.begin(), socialIds.end()));
}

void PlayerInfoModule::cmdHandle(CommandMessage* message) {
  static constexpr Reply<PlayerInfoModule> kReplies[] = {
      {0x1012, 4, &PlayerInfoModule::STC_CreatePlayerBack},
      {0x1012, 6, &PlayerInfoModule::STC_ModifyPlayerIconBack},
      {0x1012, 8, &PlayerInfoModule::STC_ModifyPlayerNickNameBack},
      {0x1012, 21, &PlayerInfoModule::STC_PlayersInfoBack},
      {0x1012, 23, &PlayerInfoModule::STC_GetFBAppFriendInfoBack},
  };
  parseReply(this, kReplies, message);
}

void PlayerInfoModule::STC_PlayersInfoBack(CommandMessage* message) {
  const std::vector<PlayerInfo> records = readRecords(message);
  if (message->CheckError()) {
    if (!requests_.empty()) finish(requests_.begin(), false);
    return;
  }
  auto* map = playerData<WorldMapDataManage>();
  for (const PlayerInfo& info : records) {
    playerData<GamePlayerInfoManage>()->AddPlayInfo(info);
    if (map) map->SetPlayerPosition(info.cellX, info.cellY, info.playerId);
  }

  // It answers the first request that asked for all of them; the record that comes with a new role, none.
  const auto answered = std::ranges::find_if(requests_, [&](const Request& request) {
    return std::ranges::all_of(records, [&](const PlayerInfo& info) {
      return std::ranges::find(request.ids, info.playerId) != request.ids.end();
    });
  });
  if (answered != requests_.end()) finish(answered, true);
}

void PlayerInfoModule::finish(std::vector<Request>::iterator request, bool arrived) {
  const eng::Callback<bool> done = std::move(request->done);
  requests_.erase(request);
  done(arrived);
}

void PlayerInfoModule::STC_CreatePlayerBack(CommandMessage* message) {
  stopWaiting();
  const bool created = message->ReadByte() == 1;
  const std::string name = message->ReadString();
  const int camp = message->ReadByte(), icon = message->ReadByte();
  const int x = message->ReadShort(), y = message->ReadShort();
  if (!created || message->CheckError()) {
    eng::log("创建玩家角色时错误------PlayerInfoModule\n");
    AlertTell(LocalizedString("用户名重复,请更换", "创建角色"));
    return;
  }
  if (PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo(); own && own->iconId == icon) {
    own->camp = camp;
    own->nickname = name;
  }
  auto* lord = playerData<LordDataManage>();
  lord->CreateCamp(camp);
  lord->SetModuleStringProperty(Property::Name, name);
  lord->SetModuleProperty(OperateSet, Property::MapX, x);
  lord->SetModuleProperty(OperateSet, Property::MapY, y);
  post("CREATE_ROLE_SUCCEED");
}

void PlayerInfoModule::STC_ModifyPlayerIconBack(CommandMessage* message) {
  if (message->ReadByte() != 1) {
    AlertTell(LocalizedString("修改用户头像失败", "PlayerInfoModule提示"));
    return;
  }
  if (PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo()) own->iconId = pendingIconId_;
  post("MODIFY_ICON_BACK");
}

void PlayerInfoModule::STC_ModifyPlayerNickNameBack(CommandMessage* message) {
  const bool changed = message->ReadByte() == 1;
  const std::string name = message->ReadString();
  if (!changed || message->CheckError()) {
    eng::log("修改玩家角色昵称时错误------PlayerInfoModule\n");
  } else if (PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo()) {
    own->nickname = name;
  }
}

void PlayerInfoModule::STC_GetFBAppFriendInfoBack(CommandMessage* message) {
  eng::log("返回请求QQ好友的信息列表，不包含游戏的好友\n");
  const std::vector<PlayerInfo> records = readRecords(message);
  if (message->CheckError()) return;
  for (const PlayerInfo& info : records) playerData<GamePlayerInfoManage>()->AddFBFriendInfo(info);
}
