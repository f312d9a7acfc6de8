#include "GameLayer/LayerModule/BagLayer/BagGoodsLayer.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "engine/base/NotificationCenter.h"

using namespace eng;

bool BagGoodsLayer::init(PropType type) {
  if (!Layer::init()) return false;
  type_ = type;
  panel_ = GoodInfoLayer::create();
  panel_->setPosition(215, 16);
  addChild(panel_);
  grid_ = CellGrid::create();
  grid_->setPosition(17, 16);
  grid_->onChoose(call(this, &BagGoodsLayer::showGoods));
  addChild(grid_);
  refresh();
  NotificationCenter::shared()->observe("OPERATE_GOODS_BACK", call(this, &BagGoodsLayer::refresh));
  return true;
}

void BagGoodsLayer::refresh() {
  const auto* bag = playerData<StorageDataManage>();
  std::vector<CellGrid::Cell> cells;
  for (const int id : bag->GetGoodListFromClass(type_)) cells.push_back({id, bag->GetGoodCount(id)});
  panel_->clearContent();
  const int chosen = grid_->getCells().empty() ? 0 : grid_->getChosen();
  const bool stays = grid_->showCells(std::move(cells));
  // What lies in the chosen cell now, on the page that the player still sees; the first goods to come.
  if (stays && chosen >= 0 && !grid_->getCells().empty()) grid_->choose(chosen);
}

void BagGoodsLayer::showGoods(int index) {
  index < 0 ? panel_->clearContent() : panel_->setGoodID(grid_->getCells()[size_t(index)].id);
}
