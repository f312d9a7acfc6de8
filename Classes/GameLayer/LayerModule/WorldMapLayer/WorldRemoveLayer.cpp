#include "GameLayer/LayerModule/WorldMapLayer/WorldRemoveLayer.h"

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/Rules/ItemIds.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapNetModule.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldMapRightLayer.h"
#include "LocalizedString.h"

using namespace eng;

static Weak<WorldRemoveLayer> removeLayer;

WorldRemoveLayer* WorldRemoveLayer::getInstance() {
  return removeLayer.get();
}

bool WorldRemoveLayer::init() {
  if (!WindowLayer::init(LocalizedString("高级迁城", "标题"), {330, 221})) return false;
  removeLayer = this;
  Label* description = parts::text(
      this, LocalizedString("只能将城池迁往本国的空白建城点,迁城后消耗一张高级传送石"), {165, 152});
  description->setBox({270 / description->getScale(), 0});
  description->setAlign(Align::Left);
  Sprite* line = parts::sprite(this, "dividing_line.png", {165, 131});
  line->setScaleX(290 / line->getContentSize().width);
  cells_ = CellForm::create(LocalizedString("搬迁坐标", "搬迁坐标标签"));
  cells_->setPosition(0, 80);
  addChild(cells_);
  const auto* panel = WorldMapRightLayer::getInstance();
  const bool hasCell = panel && panel->GetCellx() >= 0;
  cells_->setMoveCell(hasCell ? panel->GetCellx() : 0, hasCell ? panel->GetCelly() : 0);

  parts::button(getMenu(), "btn_small_null", {100, 42}, call(this, &WorldRemoveLayer::btnMovRandomPressed),
                LocalizedString("刷新", "刷新随机坐标按钮"));
  parts::button(getMenu(), "btn_small_null", {230, 42}, call(this, &WorldRemoveLayer::btnCellMovePressed),
                LocalizedString("迁城", "确定迁城按钮"));
  follow(this, &WorldRemoveLayer::showCurrentCell);
  return true;
}

void WorldRemoveLayer::showCurrentCell() {
  if (const PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo())
    cells_->setCurrentCell(own->cellX, own->cellY);
}

void WorldRemoveLayer::btnMovRandomPressed() {
  playWAV("Sound/btn_click.wav");
  netModule<WorldMapNetModule>()->CTS_RequestRandomPos();
}

void WorldRemoveLayer::btnCellMovePressed() {
  playWAV("Sound/btn_click.wav");
  const auto cell = cells_->getMoveCell();
  if (!cell) return;
  if (playerData<StorageDataManage>()->GetGoodCount(Item::Move) < 1) return tell("背包并无高级传送石");
  netModule<WorldMapNetModule>()->CTS_SetPlayerAtPos(cell->x, cell->y);
}
