#include "GameLayer/LayerModule/BlacksmithLayer/SellEquipLayer.h"

#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/StorageModule/StorageNetModule.h"
#include "GameLayer/GeneralLayer/LocalizedString.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/BlacksmithLayer/EquipRefreshLayer.h"
#include "GameLayer/LayerModule/EquipShowLayer/EquipShowLayer.h"
#include "engine/base/NotificationCenter.h"

using namespace eng;

bool SellEquipLayer::init() {
  if (!Layer::init()) return false;
  auto* pieces = GeneralEquipLayer::create();
  pieces->setPosition(17, 16);
  pieces->onPick(call(this, &SellEquipLayer::tapPiece));
  addChild(pieces);
  refreshOffer();
  NotificationCenter::shared()->observe("REFRESH_SMITH_BACK", call(this, &SellEquipLayer::refreshOffer));
  return true;
}

void SellEquipLayer::refreshOffer() {
  clearTips();  // it may show a piece of the old one
  if (offer_) offer_->removeFromParent();
  offer_ = EquipRefreshLayer::create();
  offer_->setPosition(215, 16);
  addChild(offer_);
}

void SellEquipLayer::tapPiece(EquipInfo* piece, Node* cell) {
  clearTips();
  if (!piece) return;
  const auto sell = [piece = Weak<EquipInfo>(piece)] {
    if (piece) netModule<StorageNetModule>()->CTS_SellEquipment(*piece);
  };
  EquipShowLayer::showCompared(*piece, true, cell, LocalizedString("出售", "按钮"), call(this, sell), false);
}
