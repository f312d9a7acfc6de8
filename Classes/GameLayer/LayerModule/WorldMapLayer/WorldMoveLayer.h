#pragma once

#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "GameLayer/LayerModule/WorldMapLayer/CellForm.h"

/// The find dialog: leads the map to a typed cell, to a player whose id is typed, or to a bookmarked one.
class WorldMoveLayer : public WindowLayer {
 public:
  ENG_CREATE(WorldMoveLayer)
  bool init() override;
  /// The open one, or null.
  static WorldMoveLayer* getInstance();

  /// The cell that the side panel shows.
  void setCurrentCell(int x, int y) { cells_->setCurrentCell(x, y); }

 private:
  void btnSearchPressed();
  void btnMovJumpPressed();
  void btnCollectPressed();

  eng::Ref<CellForm> cells_;
  eng::Ref<eng::EditBox> player_;
};
