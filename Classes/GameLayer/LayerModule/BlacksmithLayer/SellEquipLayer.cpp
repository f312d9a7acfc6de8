#include "GameLayer/LayerModule/BlacksmithLayer/SellEquipLayer.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageNetModule.h"
#include "GameLayer/GeneralLayer/LocalizedString.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/BlacksmithLayer/EquipRefreshLayer.h"
#include "GameLayer/LayerModule/EquipShowLayer/EquipShowLayer.h"
#include "engine/base/NotificationCenter.h"

using namespace eng;

bool SellEquipLayer::init() {
  if (!Layer::init()) return false;
  grid_ = CellGrid::create();
  grid_->setPosition(17, 16);
  grid_->onChoose(call(this, &SellEquipLayer::tapPiece));
  addChild(grid_);
  refreshPieces();
  refreshOffer();
  NotificationCenter::shared()->observe("OPERATE_EQUIP_BACK", call(this, &SellEquipLayer::refreshPieces));
  NotificationCenter::shared()->observe("REFRESH_SMITH_BACK", call(this, &SellEquipLayer::refreshOffer));
  return true;
}

void SellEquipLayer::refreshPieces() {
  pieces_.clear();
  std::vector<CellGrid::Cell> cells;
  for (EquipInfo* piece : playerData<StorageDataManage>()->GetEquipNotOnLord()) {
    pieces_.push_back(piece);
    cells.push_back({piece->id});
  }
  grid_->showCells(std::move(cells));
}

void SellEquipLayer::refreshOffer() {
  clearTips();  // it may show a piece of the old one
  if (offer_) offer_->removeFromParent();
  offer_ = EquipRefreshLayer::create();
  offer_->setPosition(215, 16);
  addChild(offer_);
}

void SellEquipLayer::tapPiece(int index, Node* cell) {
  clearTips();
  EquipInfo* piece = index < 0 ? nullptr : pieces_[size_t(index)].get();
  if (!piece) return;
  const auto sell = [piece = Weak<EquipInfo>(piece)] {
    if (piece) netModule<StorageNetModule>()->CTS_SellEquipment(*piece);
  };
  EquipShowLayer::showCompared(*piece, true, cell, LocalizedString("出售", "按钮"), call(this, sell), false);
}
