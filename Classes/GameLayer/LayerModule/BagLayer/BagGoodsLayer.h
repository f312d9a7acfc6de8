#pragma once

#include "GameLayer/GeneralLayer/CellGrid.h"
#include "GameLayer/LayerModule/BagLayer/GoodInfoLayer.h"

/// The bag's page of gems, or of all other goods.
class BagGoodsLayer : public eng::Layer {
 public:
  ENG_CREATE(BagGoodsLayer)
  bool init(PropType type);

 private:
  void showCells(std::vector<CellGrid::Cell> cells);
  void showGoods(int index);

  eng::Ref<CellGrid> grid_;
  eng::Ref<GoodInfoLayer> panel_;
};
