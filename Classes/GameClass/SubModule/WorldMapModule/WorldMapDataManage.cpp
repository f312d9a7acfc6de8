/*
 * Keeps who lives where in two forms that must agree: cellPlayerId_ finds the player of a cell,
 * places_ the cell of a player. SetPlayerPosition is the one place that changes single entries,
 * and it updates both together with the player's record. A second table notes the requested
 * blocks.
 */
#include "GameClass/SubModule/WorldMapModule/WorldMapDataManage.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"

void WorldMapDataManage::SetPlayerPosition(int x, int y, int playerId) {
  // 0 marks an empty cell, so it can't stand for a player.
  if (playerId == 0) return;
  if (const auto old = places_.find(playerId); old != places_.end()) {
    // The old cell is emptied before the new one is looked at, so a player set on his own cell
    // again doesn't evict himself. Cells lie row by row: (12, 5) is entry 5 * 300 + 12 = 1512.
    cellPlayerId_[old->second.y * kCells + old->second.x] = 0;
    places_.erase(old);
  }
  const bool onMap = isCell(x, y);
  if (onMap) {
    // The inner call has a place off the map and so goes no deeper; for an empty cell it gets 0
    // and returns at once.
    SetPlayerPosition(-1, -1, GetGridPlayerID(x, y));  // who lived there must have moved
    cellPlayerId_[y * kCells + x] = playerId;
    places_[playerId] = {x, y};
  }
  if (PlayerInfo* info = playerData<GamePlayerInfoManage>()->GetPlayInfo(playerId)) {
    info->cellX = onMap ? x : -1;
    info->cellY = onMap ? y : -1;
  }
}

int WorldMapDataManage::GetGridPlayerID(int x, int y) const {
  return isCell(x, y) ? cellPlayerId_[y * kCells + x] : 0;
}

std::vector<int> WorldMapDataManage::GetBlockPlayers(int bx, int by) const {
  std::vector<int> players;
  // Block (2, 3) covers x from 20 to 29 and y from 30 to 39.
  for (int x = bx * kBlockCells; x < (bx + 1) * kBlockCells; ++x) {
    for (int y = by * kBlockCells; y < (by + 1) * kBlockCells; ++y) {
      if (const int id = GetGridPlayerID(x, y)) players.push_back(id);
    }
  }
  return players;
}

void WorldMapDataManage::SetBlockRequested(int bx, int by) {
  // Testing the block's first cell keeps the index in range: block 29 starts at cell 290, block 30
  // would start at 300.
  if (isCell(bx * kBlockCells, by * kBlockCells)) blockRequested_[by * kBlocks + bx] = true;
}

bool WorldMapDataManage::IsBlockRequested(int bx, int by) const {
  return isCell(bx * kBlockCells, by * kBlockCells) && blockRequested_[by * kBlocks + bx];
}

void WorldMapDataManage::ResetPlayerPosition(int x, int y) {
  SetPlayerPosition(x, y, GeneralDataManage::sharedInstance()->GetPlayID());
  auto* lord = playerData<LordDataManage>();
  lord->SetModuleProperty(OperateSet, Property::MapX, x);
  lord->SetModuleProperty(OperateSet, Property::MapY, y);
}

void WorldMapDataManage::ResetWorldMapStatus() {
  // The constructor relies on this too, as assign gives both tables their size.
  blockRequested_.assign(kBlocks * kBlocks, false);
  cellPlayerId_.assign(kCells * kCells, 0);
  places_.clear();
}
