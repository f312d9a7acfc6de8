#include "GameLayer/LayerModule/MainMapLayer/BuildingPlacement.h"

#include <algorithm>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/BuildingDataModule/CityBuildingNetModule.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameFunction.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "GameLayer/LayerModule/MainCityLayer/MainCityLayer.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "GameLayer/LayerModule/MainMapLayer/PopMenuManager.h"
#include "engine/action/Action.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"

using namespace eng;

static constexpr int kNewBuilding = TMXObjectGroupExtend::kNewBuilding;

bool BuildingPlacement::isPlacing() const {
  return map_.getOgeLayer()->getDicFromObjects(kNewBuilding) != nullptr;
}

void BuildingPlacement::createTempBuilding(int type, int level) {
  removeTemp();
  map_.touch().unSelectedSprite();
  map_.removeBtnList();
  TMXObjectGroupExtend* buildings = map_.getOgeLayer();
  // It is shown as what it will be, not as a site.
  const BuildingInfo* info = buildings->getInfo(type, std::max(level, 1));
  if (!info) return;
  const Size window = Director::shared()->getWinSize();
  const Tile middle = map_.tilePosFromLocationForMoving({window.width / 2, window.height / 2}, {}, *info);
  const Tile tile = getCorrectCoord(*info, middle);
  const MapBuilding* building =
      buildings->addBuilding({kNewBuilding, tile.x, tile.y, type, std::max(level, 1), 0});
  buildings->startPulse(*building);
  map_.updateArrows(*building, tile);
  map_.beforeMoveBuild(*building);
  addMenu();
  map_.touch().detectMapCollision(*building, tile);
  moveMapToTarget(tile);
}

Tile BuildingPlacement::getCorrectCoord(const BuildingInfo& info, Tile start) const {
  static constexpr Tile kWays[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
  static constexpr int kOrders[][4] = {{0, 1, 2, 3}, {1, 0, 2, 3}, {2, 3, 0, 1}, {3, 2, 0, 1}};
  const TMXObjectGroupExtend* buildings = map_.getOgeLayer();
  for (const int way : kOrders[GetRandNum(0, 4)]) {
    for (int i = 0; i < CityGround::kTiles; ++i) {
      const Tile tile{start.x + i * kWays[way].x, start.y + i * kWays[way].y};
      if (buildings->isFree(info, tile)) return tile;
    }
  }
  return start;
}

void BuildingPlacement::moveMapToTarget(Tile tile) {
  const Size window = Director::shared()->getWinSize();
  TileMap* map = map_.getMainMap();
  const Vec2 place = map_.getOgeLayer()->converCoordToPosition({float(tile.x), float(tile.y)});
  const Vec2 way = map->convertToNodeSpace({window.width / 2, window.height / 2}) - place;
  const auto arrived = call(&map_, [this] { afterAnimationMove(); });
  if (distanceBetweenTwoPoints({}, way) < 50) {
    afterAnimationMove();
  } else {
    const Vec2 target = map->getPosition() + way * map->getScale();
    map->runAction(sequence(easeExponentialOut(moveTo(0.2f, target)), arrived));
  }
}

void BuildingPlacement::afterAnimationMove() {
  addGuideNode();
  GuideRegister::sharedInstance()->checkStartStep();
}

void BuildingPlacement::addGuideNode() {
  const MapBuilding* building = map_.getOgeLayer()->getDicFromObjects(kNewBuilding);
  const int step = building ? PopMenuManager::getPlacingStep(building->type) : 0;
  if (step) GuideRegister::sharedInstance()->addNode(step, confirm_);
}

void BuildingPlacement::addMenu() {
  const auto addButton = [this](const char* frame, const char* disabled, int tag, auto pressed) {
    auto* button = MenuItemButton::itemFromFrame(frame, nullptr, disabled, call(&map_, pressed));
    button->setTag(tag);
    menu_->addChild(button);
    return button;
  };
  menu_ = Menu::create();
  menu_->setTouchPriority(-1);  // the main screen's buttons lie above it
  cancel_ = addButton("cancel_new_build.png", nullptr, 0, [this] {
    playWAV("Sound/btn_click.wav");
    log("取消建造");
    addNewBuildBack(0);
  });
  confirm_ = addButton("confirm_new_build.png", "confirm_new_build_gray.png", 1, [this] { confirm(); });
  map_.getMainMap()->addChild(menu_, 1001, 998);
  if (auto* screen = MainCityLayer::current()) screen->makeRoomForPlacing(true);
  updateMenuPosition();
}

void BuildingPlacement::updateMenuPosition() {
  const MapBuilding* building = map_.getOgeLayer()->getDicFromObjects(kNewBuilding);
  if (!building || !menu_) return;
  const Vec2 top = map_.getPositionForAnchorPoint(*building, 1);
  cancel_->setPosition(top.x - 30, top.y);
  confirm_->setPosition(top.x + 30, top.y);
}

void BuildingPlacement::setConfirmEnabled(bool enabled) {
  if (menu_) confirm_->setEnabled(enabled);
}

void BuildingPlacement::confirm() {
  const MapBuilding* building = map_.getOgeLayer()->getDicFromObjects(kNewBuilding);
  if (!building) return;
  playWAV("Sound/btn_click.wav");
  log("确定建造");
  // The buttons stay: the queue may be full, or no answer come.
  netModule<CityBuildingNetModule>()->BuildBuilding(
      {0, building->tile.x, building->tile.y, building->type, 0, 0});
}

void BuildingPlacement::removeTemp() {
  if (!isPlacing()) return;
  map_.getOgeLayer()->removeBuilding(kNewBuilding);
  map_.hideArrows();
  menu_->removeFromParent();
  menu_ = nullptr;
  if (auto* screen = MainCityLayer::current()) screen->makeRoomForPlacing(false);
}

void BuildingPlacement::addNewBuildBack(int serial) {
  const BuildStruct* built = playerData<PlayerSceneData>()->GetCityBuildInfo(0, serial);
  if (!built) {
    removeTemp();
    return;
  }
  // A late answer may find that the player is placing another one.
  const MapBuilding* placed = map_.getOgeLayer()->getDicFromObjects(kNewBuilding);
  if (placed && placed->type == built->type && placed->tile == Tile{built->x, built->y}) removeTemp();
  map_.addBuilding(*built);
  ReopenBuildingMenu(serial);
}

void BuildingPlacement::CancelUpgradeBack(int serial) {
  map_.timers().removeBuildingAnimateAndPressBar(serial);
  if (playerData<PlayerSceneData>()->GetCityBuildInfo(0, serial)) {
    log("取消升级");
    map_.createBtnList(serial);
    if (const MapBuilding* selected = map_.touch().getSelected()) map_.updateBuildLabelPos(*selected);
    return;
  }
  log("取消建造");
  map_.removeBtnList();
  map_.touch().unSelectedSprite();
  map_.collecting().removeButton(serial);
  map_.getOgeLayer()->removeBuilding(serial);
}
