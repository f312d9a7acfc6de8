#include "GameLayer/LayerModule/BagLayer/GemSelectLayer.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageNetModule.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/BagLayer/ItemShowLayer.h"
#include "LocalizedString.h"

using namespace eng;

bool GemSelectLayer::init(EquipInfo* piece, int socket) {
  piece_ = piece;
  socket_ = socket;
  if (!IconChooseLayer::init(LocalizedString("宝石镶嵌", "标题"), CellGrid::create(getGrid(), 1.f), {}))
    return false;
  none_ = parts::text(this, LocalizedString("您还未获得任何宝石", "提示"), {150, 100});
  buttons_ = {parts::button(getMenu(), "btn_green", {100, 32}, call(this, [this] { removeFromParent(); }),
                            LocalizedString("返回", "返回")),
              parts::button(getMenu(), "btn_green", {200, 32}, call(this, &GemSelectLayer::insert),
                            LocalizedString("镶嵌", "按钮"))};
  follow(this, &GemSelectLayer::findGems, &GemSelectLayer::showGems);
  return true;
}

std::vector<CellGrid::Cell> GemSelectLayer::findGems() const {
  std::vector<CellGrid::Cell> gems = CellGrid::goodsInBag(PropGem);
  std::erase_if(gems,
                [this](const CellGrid::Cell& gem) { return !piece_ || piece_->isExistGemType(gem.id); });
  return gems;
}

void GemSelectLayer::showGems(const std::vector<CellGrid::Cell>& gems) {
  getCells()->showCells(gems);
  none_->setVisible(gems.empty());
  for (MenuItem* button : buttons_) button->setVisible(!gems.empty());
}

void GemSelectLayer::cellChosen(int index, Node* cell) {
  ItemShowLayer::create(getCells()->getCells()[size_t(index)].id)->showOnWindow(this, cell, 65);
}

void GemSelectLayer::insert() {
  const int chosen = getCells()->getChosen();
  if (chosen < 0) {
    return AlertTell(LocalizedString("请选择要镶嵌的宝石", "提示"));
  }
  const int gem = getCells()->getCells()[size_t(chosen)].id;
  if (piece_) netModule<StorageNetModule>()->CTS_EquipWithGem(piece_, InsertGem, gem, socket_);
  removeFromParent();
}
