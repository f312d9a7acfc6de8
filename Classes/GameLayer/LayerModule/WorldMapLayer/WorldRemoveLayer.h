#pragma once

#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "GameLayer/LayerModule/WorldMapLayer/CellForm.h"

/// The relocation dialog: moves the city to a cell of the player's choice, for one item 24103.
class WorldRemoveLayer : public WindowLayer {
 public:
  ENG_CREATE(WorldRemoveLayer)
  bool init() override;
  /// The open one, or null.
  static WorldRemoveLayer* getInstance();

  /// Fills the boxes.
  void setMoveCell(int x, int y) { cells_->setMoveCell(x, y); }

 private:
  void showCurrentCell();
  void btnMovRandomPressed();
  void btnCellMovePressed();

  eng::Ref<CellForm> cells_;
};
