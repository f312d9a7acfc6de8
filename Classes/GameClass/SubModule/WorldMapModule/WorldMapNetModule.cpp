#include "GameClass/SubModule/WorldMapModule/WorldMapNetModule.h"

#include <algorithm>

#include "FormatText.h"
#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/DefineModule/Screens.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/Rules/CityRules.h"
#include "GameClass/Rules/ItemIds.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/PlayerInfoModule/PlayerInfoModule.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapControl.h"

void WorldMapNetModule::cmdHandle(CommandMessage* message) {
  static constexpr Reply<WorldMapNetModule> kReplies[] = {
      {0x1011, 2, &WorldMapNetModule::STC_ReqRandomPosBack, kEndsWait},
      {0x1011, 4, &WorldMapNetModule::STC_SetPlayerAtPosBack, kEndsWait},
      {0x1011, 8, &WorldMapNetModule::STC_ReqPlayersPosBack},
      {0x1011, 12, &WorldMapNetModule::STC_ReqRandomSetPlayerPosBack, kEndsWait},
      {0x1011, 17, &WorldMapNetModule::TransCameraByPlayerIDBack, kEndsWait},
  };
  parseReply(this, kReplies, message);
}

// Relocation

void WorldMapNetModule::CTS_RequestRandomPos() {
  ask(0x1011, 1);
}

void WorldMapNetModule::STC_ReqRandomPosBack(CommandMessage* message) {
  const int result = message->ReadByte();
  const int x = message->ReadShort(), y = message->ReadShort();
  if (!agreed(message, result)) return tell("请求未被占用的坐标失败");
  showFreeCell(x, y);
}

void WorldMapNetModule::CTS_SetPlayerAtPos(int x, int y) {
  ask(0x1011, 3, i16(x), i16(y));
}

void WorldMapNetModule::STC_SetPlayerAtPosBack(CommandMessage* message) {
  relocated(message, Item::Move, "高级迁城成功，当前的坐标是%d,%d", "高级迁城失败");
}

void WorldMapNetModule::CTS_ReqRandomSetPlayerPos() {
  ask(0x1011, 11);
}

void WorldMapNetModule::STC_ReqRandomSetPlayerPosBack(CommandMessage* message) {
  relocated(message, Item::RandomMove, "随机迁城成功，当前的坐标是%d,%d", "随机迁城失败");
}

void WorldMapNetModule::relocated(CommandMessage* message, int item, const char* done, const char* refused) {
  const int result = message->ReadByte();
  const int x = message->ReadShort(), y = message->ReadShort();
  if (agreed(message, result) && WorldMapDataManage::isCell(x, y)) {
    playerData<WorldMapDataManage>()->ResetPlayerPosition(x, y);
    if (cityValue(Property::CityState) == CityRules::Exiled)
      playerData<PlayerSceneData>()->SetModuleProperty(OperateSet, Property::CityState,
                                                       CityRules::Unprotected);
    playerData<StorageDataManage>()->UseGood(item, 1);
    controlModule<WorldMapControl>()->TransCameraToPlayer(x, y);
    AlertTell(LocalizedFormat(done, "", {x, y}));
  } else {
    tell(refused);
  }
}

// Who lives where

void WorldMapNetModule::CTS_RequestPlayersPos(int bx, int by) {
  send(0x1011, 7, i16(bx), i16(by));
}

void WorldMapNetModule::STC_ReqPlayersPosBack(CommandMessage* message) {
  struct Place {
    int player, x, y;
  };
  const int count = message->ReadInt();
  std::vector<Place> places = message->ReadList(count, [message] {
    const int player = message->ReadInt(), x = message->ReadShort();
    return Place{player, x, message->ReadShort()};
  });
  int bx = 0, by = 0;
  if (count == 0) {
    bx = message->ReadShort();
    by = message->ReadShort();
  }
  if (message->CheckError()) return;
  std::erase_if(places,
                [](const Place& it) { return !it.player || !WorldMapDataManage::isCell(it.x, it.y); });
  if (!places.empty()) {
    bx = places[0].x / WorldMapDataManage::kBlockCells;
    by = places[0].y / WorldMapDataManage::kBlockCells;
  } else if (count != 0) {
    return;
  }

  // Those who lived here and aren't named any more have moved; their records tell where to.
  auto* grid = playerData<WorldMapDataManage>();
  std::vector<int> players = grid->GetBlockPlayers(bx, by);
  for (const int player : players) grid->SetPlayerPosition(-1, -1, player);
  for (const Place& it : places) {
    grid->SetPlayerPosition(it.x, it.y, it.player);
    if (std::ranges::find(players, it.player) == players.end()) players.push_back(it.player);
  }
  grid->SetBlockRequested(bx, by);
  if (!players.empty()) netModule<PlayerInfoModule>()->CTS_PlayersInfo(players);
}

void WorldMapNetModule::TransCameraByPlayerID(int playerId) {
  searchedPlayer_ = playerId;
  ask(0x1011, 16, i32(playerId));
}

void WorldMapNetModule::TransCameraByPlayerIDBack(CommandMessage* message) {
  const int result = message->ReadByte();
  const int x = message->ReadShort(), y = message->ReadShort();
  if (!agreed(message, result)) return tell("输入玩家ID错误或者玩家已经流放");
  playerData<WorldMapDataManage>()->SetPlayerPosition(x, y, searchedPlayer_);
  if (!WorldMapDataManage::isCell(x, y)) return tell("该玩家处于流放状态");
  controlModule<WorldMapControl>()->TransCameraToPlayer(x, y);
}
