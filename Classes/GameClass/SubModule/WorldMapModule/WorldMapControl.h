#pragma once

#include "GameClass/DefineModule/BaseControl.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapDataManage.h"
#include "engine/base/Geometry.h"

/// Between the grid, the server and the open map.
///
/// Whoever moves the camera names the cell: the map goes there, frames it, and the side panel shows what
/// stands on it.
class WorldMapControl : public BaseControl {
 public:
  static constexpr int kModuleID = ModuleID::WorldMap;
  WorldMapControl() : BaseControl(kModuleID) {}

  static eng::Vec2 GridToBlock(int x, int y);
  int GetGridPlayerID(int x, int y) const;
  bool IsBlockRequested(int bx, int by) const;
  /// Asks the server who lives in the block.
  void ReqBlockPlayersPos(int bx, int by);
  /// Does nothing while the map is closed. Numbers below 0 stand for the own city, or for the world's middle
  /// while there is none.
  void TransCameraToPlayer(int x, int y);
};
