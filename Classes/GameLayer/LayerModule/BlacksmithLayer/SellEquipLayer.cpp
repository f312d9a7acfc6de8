#include "GameLayer/LayerModule/BlacksmithLayer/SellEquipLayer.h"

#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/StorageModule/StorageNetModule.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/BlacksmithLayer/EquipRefreshLayer.h"
#include "GameLayer/LayerModule/EquipShowLayer/EquipShowLayer.h"
#include "LocalizedString.h"
#include "engine/base/NotificationCenter.h"

using namespace eng;

bool SellEquipLayer::init() {
  if (!Layer::init()) return false;
  auto* pieces = GeneralEquipLayer::create();
  pieces->setPosition(17, 16);
  pieces->onPick(call(this, &SellEquipLayer::tapPiece));
  addChild(pieces);
  // A piece's card stands over the other half, so that the player sees the next one.
  const auto addPlace = [this](float x) {
    Node* place = Node::create();
    place->setPosition(x, 80);
    addChild(place);
    return place;
  };
  cardPlace_ = addPlace(241);
  auto* offer = EquipRefreshLayer::create(addPlace(43));
  offer->setPosition(215, 16);
  addChild(offer);
  return true;
}

void SellEquipLayer::tapPiece(EquipInfo* piece) {
  clearTips();
  if (!piece) return;
  const auto sell = [piece = Weak<EquipInfo>(piece)] {
    if (piece) netModule<StorageNetModule>()->CTS_SellEquipment(*piece);
  };
  EquipShowLayer::showCompared(*piece, true, cardPlace_, LocalizedString("出售", "按钮"), call(this, sell),
                               false);
}
