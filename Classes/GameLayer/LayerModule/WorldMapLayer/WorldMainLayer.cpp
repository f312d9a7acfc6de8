#include "GameLayer/LayerModule/WorldMapLayer/WorldMainLayer.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/MilitaryModule/BarbackNetModule.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapDataManage.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldGotoCityBtn.h"
#include "engine/action/Action.h"
#include "engine/scene/Director.h"

using namespace eng;

static Weak<WorldMainLayer> mainLayer;

WorldMainLayer* WorldMainLayer::getInstance() {
  return mainLayer.get();
}

bool WorldMainLayer::init() {
  if (!Layer::init()) return false;
  mainLayer = this;
  takeTouches(kDefaultPriority + 1);  // after the buttons
  addLittleMap();
  addChild(WorldGotoCityBtn::create());
  panel_ = WorldMapRightLayer::create();
  addChild(panel_, 1);
  follow(this, &WorldMainLayer::refreshLittleMainCityPos);
  netModule<BarbackNetModule>()->CTS_ReqPlayerList(1);
  return true;
}

void WorldMainLayer::addLittleMap() {
  const auto picture = [](Node* parent, const char* file, Vec2 place, Vec2 anchor, int z) {
    Sprite* sprite = Sprite::createWithFile(std::string("WorldMap/") + file + ".png");
    sprite->setAnchorPoint(anchor);
    sprite->setPosition(place);
    parent->addChild(sprite, z);
    return sprite;
  };
  const float top = Director::shared()->getWinSize().height;
  world_ = picture(this, "littleWorldMapBg", {12, top - 9}, {0, 1}, 1);
  const Size size = world_->getContentSize();
  frame_ = picture(world_, "littleWorldMapBgKuang", {-12, size.height + 9}, {0, 1}, 2);
  screen_ = picture(world_, "littleScreen", {}, parts::kMiddle, 0);
  city_ = picture(world_, "littleMainCity", {}, parts::kMiddle, 0);

  Menu* menu = Menu::create();
  world_->addChild(menu, 3);
  MenuItemButton* fold = parts::button(menu, "littleButtonBg", {size.width + 14, size.height / 2},
                                       call(this, &WorldMainLayer::contractLittleMap));
  fold->setEnableScaleAction(false);
  arrow_ = parts::sprite(fold, "littleButtonLeft.png",
                         {fold->getContentSize().width / 2 - 4, fold->getContentSize().height / 2}, 0.8f);
}

bool WorldMainLayer::onTouchBegan(Touch* touch, TouchEvent*) {
  return frame_->isTouchableAt(touch->getLocation()) || panel_->covers(touch->getLocation());
}

void WorldMainLayer::updateLittleScreenPos(const Node* map) {
  constexpr float kWorld = 32 * WorldMapDataManage::kCells;  // the map's own points
  const Size window = Director::shared()->getWinSize();
  const Vec2 middle = map->convertToNodeSpace({window.width / 2, window.height / 2});
  screen_->setPosition(middle * (world_->getContentSize().width / kWorld));
}

void WorldMainLayer::refreshLittleMainCityPos() {
  const PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo();
  city_->setVisible(own && WorldMapDataManage::isCell(own->cellX, own->cellY));
  if (!city_->isVisible()) return;
  const Size size = world_->getContentSize();
  constexpr float kCells = WorldMapDataManage::kCells;
  city_->setPosition((float(own->cellX) + 0.5f) / kCells * size.width,
                     (1 - (float(own->cellY) + 0.5f) / kCells) * size.height);
}

void WorldMainLayer::contractLittleMap() {
  constexpr float kFolded = -97;
  playWAV("Sound/btn_click.wav");
  folded_ = !folded_;
  world_->stopAllActions();
  world_->runAction(easeExponentialOut(moveTo(0.5f, {12 + (folded_ ? kFolded : 0), world_->getPositionY()})));
  arrow_->runAction(scaleTo(0.2f, folded_ ? -0.8f : 0.8f, 0.8f));
}
