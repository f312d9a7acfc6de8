#include "GameLayer/LayerModule/BagLayer/BagEquipLayer.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "engine/base/NotificationCenter.h"

using namespace eng;

bool BagEquipLayer::init() {
  if (!Layer::init()) return false;
  panel_ = EquipInfoLayer::create();
  panel_->setPosition(215, 16);
  addChild(panel_);
  grid_ = CellGrid::create();
  grid_->setPosition(17, 16);
  grid_->onChoose(call(this, &BagEquipLayer::showPiece));
  addChild(grid_);
  refresh();
  if (!pieces_.empty()) grid_->choose(0);
  NotificationCenter::shared()->observe("OPERATE_EQUIP_BACK", call(this, &BagEquipLayer::refresh));
  return true;
}

void BagEquipLayer::refresh() {
  panel_->clearContent();
  pieces_.clear();
  std::vector<CellGrid::Cell> cells;
  for (EquipInfo* piece : playerData<StorageDataManage>()->GetAllEquip()) {
    pieces_.push_back(piece);
    cells.push_back({piece->id});
  }
  grid_->showCells(std::move(cells));
}

void BagEquipLayer::showPiece(int index) {
  panel_->setEquipInfo(index < 0 ? nullptr : pieces_[size_t(index)].get());
}
