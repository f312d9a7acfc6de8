#pragma once

#include "engine/scene/Layer.h"

/// The side panel of the world map: what stands on one cell.
class WorldMapRightLayer : public eng::Layer {
 public:
  static WorldMapRightLayer* getInstance() { return nullptr; }
  void PlayerInfoUpdate(int x, int y) {}
  bool getIsShow() const { return false; }
  int GetCellx() const { return 0; }
  int GetCelly() const { return 0; }
};
