#include "GameLayer/LayerModule/BlacksmithLayer/EquipRefreshLayer.h"

#include <algorithm>

#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/Rules/GoodsRules.h"
#include "GameClass/SubModule/BuildingDataModule/CityBuildingNetModule.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/StorageModule/StorageNetModule.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/EquipShowLayer/EquipShowLayer.h"
#include "LocalizedString.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"

using namespace eng;

static constexpr double kPause = 60;
static double lastAsked = -kPause;

bool EquipRefreshLayer::init(Node* cardPlace) {
  constexpr int kRows = 3;
  if (!CellGrid::init(kRows)) return false;
  cardPlace_ = cardPlace;
  parts::text(this, LocalizedString("商店:", "商店"), {16, 229}, 12, parts::kLeft);
  time_ = parts::text(this, "", {60, 229}, 12, parts::kLeft);
  parts::text(this, LocalizedString("使用刷新卡可刷出更高品质的装备", "提示"), {16, 203}, 9, parts::kLeft);
  Menu* menu = Menu::create();
  parts::button(menu, "btn_green", {166, 226}, call(this, &EquipRefreshLayer::useCard),
                LocalizedString("刷新", "按钮标题"), 10);
  addChild(menu);

  const auto findOffer = [] {
    std::vector<Cell> cells;
    for (const int id : playerData<PlayerSceneData>()->getSmithEuipList()) cells.push_back({id});
    return cells;
  };
  follow(this, findOffer, [this](const std::vector<Cell>& cells) {
    clearTips();  // it may show a piece of the old one
    showCells(cells);
  });
  onChoose(call(this, &EquipRefreshLayer::tapPiece));
  showTime();
  schedule(call(this, &EquipRefreshLayer::updateTime), 0.5f);
  return true;
}

long EquipRefreshLayer::showTime() {
  const GameDate now = CGamePlayer::SharedIntance()->GetCurGameTime();
  const long left =
      (playerData<PlayerSceneData>()->GetSmithTime() - now).time() + GoodsRules::kSmithOfferLasts;
  time_->setString(GetTimeStringBySeconds(int(std::max(left, 0L))));
  return left;
}

void EquipRefreshLayer::updateTime() {
  // An offer that comes late, or back as old as it was, is asked for again after a minute.
  if (showTime() <= 0 && gameSeconds() >= lastAsked + kPause) ask();
}

void EquipRefreshLayer::ask() {
  lastAsked = gameSeconds();
  netModule<CityBuildingNetModule>()->SmithDataRefresh(0);
}

void EquipRefreshLayer::tapPiece(int index) {
  clearTips();
  if (index < 0) return;
  const int id = getCells()[size_t(index)].id;
  const auto buy = [id] { netModule<StorageNetModule>()->CTS_OperateGoods(id, 1, Property::Gold); };
  EquipShowLayer::showCompared({id}, false, cardPlace_, LocalizedString("购买", "按钮"), call(this, buy),
                               false);
}

void EquipRefreshLayer::useCard() {
  clearTips();
  playWAV("Sound/btn_click.wav");
  netModule<CityBuildingNetModule>()->SmithDataRefresh(Item::SmithCard);
}
