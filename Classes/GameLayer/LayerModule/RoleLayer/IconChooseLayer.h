#pragma once

#include "GameLayer/GeneralLayer/CellGrid.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"

/// The window in which the player chooses another picture of himself; also the base of others that offer
/// cells.
class IconChooseLayer : public WindowLayer {
 public:
  ENG_CREATE(IconChooseLayer)
  bool init() override;

 protected:
  /// `grid` has been made with `getGrid`.
  bool init(const std::string& title, CellGrid* grid, std::vector<CellGrid::Cell> cells);
  static PagedLayer::Grid getGrid();
  CellGrid* getCells() const { return cells_; }

  virtual void cellChosen(int index, eng::Node* cell);

 private:
  eng::Ref<CellGrid> cells_;
};
