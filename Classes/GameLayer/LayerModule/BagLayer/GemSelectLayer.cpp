#include "GameLayer/LayerModule/BagLayer/GemSelectLayer.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageNetModule.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/LocalizedString.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/BagLayer/ItemShowLayer.h"

using namespace eng;

bool GemSelectLayer::init(EquipInfo* piece, int socket) {
  piece_ = piece;
  socket_ = socket;
  const auto* bag = playerData<StorageDataManage>();
  std::vector<CellGrid::Cell> gems;
  for (const int gem : bag->GetGoodListFromClass(PropGem))
    if (!piece->isExistGemType(gem)) gems.push_back({gem, bag->GetGoodCount(gem)});
  const bool none = gems.empty();
  auto* grid = CellGrid::create(getGrid(), 1.f);
  if (!IconChooseLayer::init(LocalizedString("宝石镶嵌", "标题"), grid, std::move(gems))) return false;
  if (none) {
    parts::text(this, LocalizedString("您还未获得任何宝石", "提示"), {150, 100});
    return true;
  }
  parts::button(getMenu(), "btn_green", {100, 32}, call(this, [this] { removeFromParent(); }),
                LocalizedString("返回", "返回"));
  parts::button(getMenu(), "btn_green", {200, 32}, call(this, &GemSelectLayer::insert),
                LocalizedString("镶嵌", "按钮"));
  return true;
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
