/*
 * Passes the map's questions to WorldMapDataManage and its requests to WorldMapNetModule, and
 * keeps no data itself.
 */
#include "GameClass/SubModule/WorldMapModule/WorldMapControl.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Screens.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapNetModule.h"

eng::Vec2 WorldMapControl::GridToBlock(int x, int y) {
  // The division is between integers and drops the rest before the conversion: cell (125, 37) lies
  // in block (12, 3).
  return {float(x / WorldMapDataManage::kBlockCells), float(y / WorldMapDataManage::kBlockCells)};
}

int WorldMapControl::GetGridPlayerID(int x, int y) const {
  return playerData<WorldMapDataManage>()->GetGridPlayerID(x, y);
}

bool WorldMapControl::IsBlockRequested(int bx, int by) const {
  return playerData<WorldMapDataManage>()->IsBlockRequested(bx, by);
}

void WorldMapControl::ReqBlockPlayersPos(int bx, int by) {
  netModule<WorldMapNetModule>()->CTS_RequestPlayersPos(bx, by);
}

void WorldMapControl::TransCameraToPlayer(int x, int y) {
  const PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo();
  // One negative number is enough to replace both. Without an own record they go on unchanged.
  if ((x < 0 || y < 0) && own) {
    x = own->cellX;
    y = own->cellY;
  }
  showOnWorldMap(x, y);
}
