#include "GameLayer/LayerModule/WorldMapLayer/WorldMoveLayer.h"

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/MilitaryModule/PlayMilitaryRelation.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapControl.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapNetModule.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/FriendLayer/PlayerHelper.h"
#include "GameLayer/LayerModule/WorldMapLayer/CollectionListLayer.h"
#include "LocalizedString.h"

using namespace eng;

static Weak<WorldMoveLayer> moveLayer;

WorldMoveLayer* WorldMoveLayer::getInstance() {
  return moveLayer.get();
}

bool WorldMoveLayer::init() {
  if (!WindowLayer::init(LocalizedString("查找", "标题"), {330, 221})) return false;
  moveLayer = this;
  parts::text(this, LocalizedString("输入你所要移动的指定位置坐标"), {25, 161}, 12, parts::kLeft);
  Sprite* line = parts::sprite(this, "dividing_line.png", {163, 148});
  line->setScaleX(290 / line->getContentSize().width);
  cells_ = CellForm::create(LocalizedString("指定坐标"));
  cells_->setPosition(0, 100);
  addChild(cells_);
  parts::text(this, LocalizedString("玩家ID"), {50, 72});
  parts::text(this, "ID:", {110, 72});
  player_ = NumberBox(this, {160, 72}, "ID", 7);

  const auto addButton = [this](const char* title, float x, MenuHandler handler) {
    parts::button(getMenu(), "btn_small_null", {x, 40}, std::move(handler), LocalizedString(title, "查找"));
  };
  addButton("搜索", 64, call(this, &WorldMoveLayer::btnSearchPressed));
  addButton("跳转", 164, call(this, &WorldMoveLayer::btnMovJumpPressed));
  addButton("收藏", 264, call(this, &WorldMoveLayer::btnCollectPressed));
  return true;
}

void WorldMoveLayer::btnSearchPressed() {
  playWAV("Sound/btn_click.wav");
  if (player_->getText().empty()) return tell("输入玩家ID不能为空");
  const int id = StringToInteger(player_->getText());
  if (id < 1000000 || id > 9999999) {
    player_->setText("");
    return tell("输入ID必须介于1000000和9999999之间");
  }
  netModule<WorldMapNetModule>()->TransCameraByPlayerID(id);
}

void WorldMoveLayer::btnMovJumpPressed() {
  playWAV("Sound/btn_click.wav");
  if (const auto cell = cells_->getMoveCell())
    controlModule<WorldMapControl>()->TransCameraToPlayer(cell->x, cell->y);
}

void WorldMoveLayer::btnCollectPressed() {
  playWAV("Sound/btn_click.wav");
  CollectionListLayer::create()->open();
}
