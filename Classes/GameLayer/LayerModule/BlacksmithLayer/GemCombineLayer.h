#pragma once

#include <array>

#include "GameLayer/GeneralLayer/CellGrid.h"
#include "engine/ui/ControlButton.h"

/// The smithy's page for gems: four of a kind become one of the next level.
class GemCombineLayer : public eng::Layer {
 public:
  ENG_CREATE(GemCombineLayer)
  bool init() override;

 private:
  void addPanel();
  void showCells(std::vector<CellGrid::Cell> cells);
  void showGem(int index);
  void combine();
  void createGemAnimate();

  int gem_ = 0;
  bool moving_ = false;
  eng::Ref<CellGrid> grid_;
  eng::Ref<eng::Node> panel_, contents_;  // the contents are hidden while there is no gem
  eng::Ref<eng::Label> hint_, name_, attribute_, nextName_, nextAttribute_, empty_;
  std::array<eng::Ref<eng::Node>, 4> slots_;
  eng::Ref<eng::Node> nextSlot_;
  eng::Ref<eng::ControlButton> button_;
};
