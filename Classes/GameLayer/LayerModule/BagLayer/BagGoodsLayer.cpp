#include "GameLayer/LayerModule/BagLayer/BagGoodsLayer.h"

#include "GameLayer/GeneralLayer/FollowData.h"

using namespace eng;

bool BagGoodsLayer::init(PropType type) {
  if (!Layer::init()) return false;
  panel_ = GoodInfoLayer::create();
  panel_->setPosition(215, 16);
  addChild(panel_);
  grid_ = CellGrid::create();
  grid_->setPosition(17, 16);
  grid_->onChoose(call(this, &BagGoodsLayer::showGoods));
  addChild(grid_);
  follow(
      this, [type] { return CellGrid::goodsInBag(type); }, &BagGoodsLayer::showCells);
  return true;
}

void BagGoodsLayer::showCells(std::vector<CellGrid::Cell> cells) {
  const bool areFirst = grid_->getCells().empty() && !cells.empty();
  grid_->showCells(std::move(cells));
  areFirst ? grid_->choose(0) : showGoods(grid_->getChosen());
}

void BagGoodsLayer::showGoods(int index) {
  index < 0 ? panel_->clearContent() : panel_->setGoodID(grid_->getCells()[size_t(index)].id);
}
