#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"

#include <algorithm>
#include <cmath>

#include "FormatText.h"
#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/DefineModule/TDataType.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/SubModule/BuildingDataModule/CityBuildingNetModule.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameFunction.h"
#include "GameLayer/CGeneralLayerManage.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "engine/base/Dictionary.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/NotificationCenter.h"
#include "engine/scene/Director.h"

using namespace eng;

static constexpr float kMaxScale = 2.2f;
static constexpr int kDragged = 1000;  // z of a building over all others

ObliqueMap* ObliqueMap::current() {
  const Node* scene = Director::shared()->getRunningScene();
  return scene ? scene->getChildByTag<ObliqueMap>(kTag) : nullptr;
}

bool ObliqueMap::init() {
  if (!Layer::init() || !loadMap()) return false;
  schedule(call(this, &ObliqueMap::setMapBounds));
  takeTouches(0);
  return true;
}

bool ObliqueMap::loadMap() {
  mainMap_ = TileMap::create("MainCityMap/MainMap.tmx");
  if (!mainMap_) return false;
  // Its tiles only give places; buildings have pictures of their own.
  for (Node* layer : mainMap_->getChildren()) layer->setVisible(false);
  mainMap_->setAnchorPoint(0.5f, 0.5f);
  const Size window = Director::shared()->getWinSize();
  mainMap_->setPosition(window.width / 2, window.height / 2);
  restoreView();
  addChild(mainMap_, -1);

  Texture::setDefaultFormat(TextureFormat::RGB565);
  Sprite* ground = Sprite::createWithFile("MainCityMap/map_bg.pvr.ccz");
  Texture::setDefaultFormat(TextureFormat::RGBA8888);
  const Size tiles = mainMap_->getContentSize();
  mainMap_->setContentSize({tiles.width, tiles.height + 92});  // land behind the wall
  ground->setPosition(tiles.width / 2, mainMap_->getContentSize().height / 2);
  ground->setScale(1.4375f);
  mainMap_->addChild(ground, -1001);
  Sprite* water = createMovingSprite("animate_water_", 0, 4, 0.1f);
  water->setPosition(815, 53);
  ground->addChild(water);

  for (size_t i = 0; i < arrows_.size(); ++i) {
    static constexpr const char* kFrames[] = {"arrow_top.png", "arrow_bottom.png", "arrow_left.png",
                                              "arrow_right.png"};
    arrows_[i] = Sprite::createWithFrameName(kFrames[i]);
    mainMap_->addChild(arrows_[i], -1000);
  }
  hideArrows();
  for (Ref<BitmapLabel>* label : {&name_, &level_}) {
    *label = BitmapLabel::create("", "font_chn_28.fnt");
    mainMap_->addChild(*label, 999);
  }
  hideBuildLabel();

  buildings_ = new TMXObjectGroupExtend(mainMap_);
  for (const auto& [serial, building] : playerData<PlayerSceneData>()->GetCityBuildsInfo(0)) {
    addBuilding(building);
    const Tile wall = TMXObjectGroupExtend::kCityWallTile;
    const MapBuilding* shown = buildings_->getDicFromObjects(serial);
    if (shown && building.type == BuildingType::Wall && wall != Tile{building.x, building.y})
      uploadNewCoord(*shown);
  }
  timers_.createAnimateForCityWall();
  return true;
}

void ObliqueMap::addBuilding(const BuildStruct& building) {
  const MapBuilding* added = buildings_->addBuilding(building);
  if (!added) return;
  repositionSprite(*added);
  collecting_.addButtonToChargeMenu(*added);
}

void ObliqueMap::onEnter() {
  Layer::onEnter();
  const auto observe = [this](const char* name, auto act) {
    NotificationCenter::shared()->observe(
        name, call(this, [act](Object* serial) {
          act(serial ? static_cast<TDataType<int>*>(serial)->GetValue() : 0);
        }));
  };
  observe("ADD_NEW_BUILD_BACK", [this](int serial) { placement_.addNewBuildBack(serial); });
  observe("CANCEL_UPGRADE_BACK", [this](int serial) { placement_.CancelUpgradeBack(serial); });
  observe("UPDATE_SUCCESS_BACK", [this](int serial) { timers_.updateBuildImage(serial); });
  // The buttons around a building
  observe("CREATE_BTN_LIST", [this](int serial) { createBtnList(serial); });
  CGeneralLayerManage::SharedIntance()->addDelegate(this);
}

void ObliqueMap::onExit() {
  NotificationCenter::shared()->stopObserving(this);
  CGeneralLayerManage::SharedIntance()->removeDelegate(this);
  Layer::onExit();
}

void ObliqueMap::Update(float) {
  timers_.refreshBuildingAnimateAndPressBar();
  collecting_.refreshChargeUI();
}

bool ObliqueMap::onTouchBegan(Touch* touch, TouchEvent*) {
  touch_.began(touch);
  return true;
}

void ObliqueMap::createBtnList(int serial) {
  popMenu_.open(serial);
  collecting_.refreshChargeUI();
}

void ObliqueMap::uploadNewCoord(const MapBuilding& building) {
  const bool isMine = building.type == BuildingType::GoldMine || building.type == BuildingType::MagickaValve;
  playWAV(isMine ? "Sound/move_magicka_gold_mine.wav" : "Sound/move_other_buildings.wav");
  if (building.serial == TMXObjectGroupExtend::kNewBuilding) return;
  log("成功移动建筑: id:%d buildid:%d 等级:%d 新的位置:(x:%d y:%d)", building.serial, building.type,
      building.level, building.tile.x, building.tile.y);
  if (const BuildStruct* known = playerData<PlayerSceneData>()->GetCityBuildInfo(0, building.serial))
    netModule<CityBuildingNetModule>()->ModifyBuildLocation(*known, building.tile.x, building.tile.y);
}

// What the player sees of the city

static std::string savedViewPath() {
  return files::writablePath() + "MapTmpData_" +
         std::to_string(GeneralDataManage::sharedInstance()->GetPlayID()) + ".plist";
}

static constexpr std::array kViewKeys = {"mapscale", "mapancx", "mapancy", "mapposx", "mapposy"};

void ObliqueMap::saveView() const {
  const Vec2 anchor = mainMap_->getAnchorPoint(), position = mainMap_->getPosition();
  const float values[] = {mainMap_->getScale(), anchor.x, anchor.y, position.x, position.y};
  const Ref<Dictionary> view = new Dictionary();
  for (size_t i = 0; i < kViewKeys.size(); ++i) view->set(kViewKeys[i], std::to_string(values[i]));
  view->save(savedViewPath());
}

void ObliqueMap::restoreView() {
  const Ref<Dictionary> view = files::exists(savedViewPath()) ? Dictionary::load(savedViewPath()) : nullptr;
  if (!view) return;
  std::array<float, kViewKeys.size()> values;
  for (size_t i = 0; i < values.size(); ++i) {
    values[i] = view->decimal(kViewKeys[i]);
    if (!std::isfinite(values[i])) return;
  }
  if (values[0] <= 0) return;
  mainMap_->setScale(values[0]);
  mainMap_->setAnchorPoint(values[1], values[2]);
  mainMap_->setPosition(values[3], values[4]);
}

float ObliqueMap::getMinScale() const {
  const Size window = Director::shared()->getWinSize(), map = mainMap_->getContentSize();
  return std::max(window.width / map.width, window.height / map.height);
}

void ObliqueMap::setMapBounds() {
  mainMap_->setScale(std::clamp(mainMap_->getScale(), getMinScale(), kMaxScale));
  const Size window = Director::shared()->getWinSize();
  const Rect map = mainMap_->getBoundingBox();
  const auto gap = [](float from, float to, float end) { return from > 0 ? -from : std::max(end - to, 0.f); };
  mainMap_->setPosition(mainMap_->getPosition() +
                        Vec2{gap(map.x, map.maxX(), window.width), gap(map.y, map.maxY(), window.height)});
}

void ObliqueMap::setMapAnchorAndPosition(Vec2 place) {
  const Vec2 point = mainMap_->convertToNodeSpace(place);
  const Size map = mainMap_->getContentSize();
  mainMap_->setAnchorPoint(point.x / map.width, point.y / map.height);
  mainMap_->setPosition(place);
}

Vec2 ObliqueMap::tileAt(Vec2 place) const {
  const Vec2 point = mainMap_->convertToNodeSpace(place);
  const Size tile = mainMap_->getTileSize() * (1 / Director::shared()->getContentScaleFactor());
  const float across = point.x / tile.width - CityGround::kTiles / 2.f;
  const float down = CityGround::kTiles - point.y / tile.height;
  return {down + across, down - across};
}

Tile ObliqueMap::tilePosFromLocation(Vec2 place) const {
  constexpr Tile kBeside{-1, -1};
  constexpr int kBorder = CityGround::kBorder, kLast = CityGround::kTiles - 1;
  const Vec2 at = tileAt(place);
  const Tile tile{int(std::floor(at.x)), int(std::floor(at.y))};
  if (tile.x < 0 || tile.y < 0 || tile.x > kLast || tile.y > kLast) return kBeside;
  // The wall's other arm belongs to it too.
  const bool onArm = tile.x > kLast - kBorder && tile.y >= kBorder && tile.y <= kLast - kBorder;
  return onArm && !getIsBuildingTempExist() ? TMXObjectGroupExtend::kCityWallTile : tile;
}

Tile ObliqueMap::tilePosFromLocationForMoving(Vec2 place, Tile grab, const BuildingInfo& info) const {
  const auto inside = [](float at, int grab, int size) {
    constexpr int kLast = CityGround::kTiles - CityGround::kBorder - 1;
    return std::min(std::max(int(at) - grab, CityGround::kBorder), kLast - size);
  };
  const Vec2 at = tileAt(place);
  return {inside(at.x, grab.x, info.width), inside(at.y, grab.y, info.height)};
}

// Around a building

Vec2 ObliqueMap::getPositionForAnchorPoint(const MapBuilding& building, float height) const {
  const Size size = building.sprite->getContentSize();
  const float middle = building.type == BuildingType::Wall ? 0.657f : 0.5f;
  return building.sprite->getPosition() + Vec2{size.width * middle, size.height * height};
}

void ObliqueMap::repositionSprite(const MapBuilding& building) {
  const float tile = mainMap_->getTileSize().height;
  const float y = building.sprite->getPositionY() * Director::shared()->getContentScaleFactor();
  const int z = 100 - int(2 * (y + tile) / tile);
  if (building.spriteBg) building.spriteBg->setZOrder(z);
  building.sprite->setZOrder(z);
}

void ObliqueMap::beforeMoveBuild(const MapBuilding& building) {
  if (building.spriteBg) building.spriteBg->setZOrder(kDragged);
  building.sprite->setZOrder(kDragged);
  timers_.updateBuildingAnimatePosAndPressBar(building);
  name_->setZOrder(1009);
  level_->setZOrder(1009);
}

void ObliqueMap::afterMoveBuild(const MapBuilding& building) {
  repositionSprite(building);
  timers_.updateBuildingAnimatePosAndPressBar(building);
  name_->setZOrder(999);
  level_->setZOrder(999);
}

void ObliqueMap::updateArrows(const MapBuilding& building, Tile tile) {
  if (building.type == BuildingType::Wall) return;
  const BuildingInfo& info = building.info;
  const Size cell = mainMap_->getTileSize() * (1 / Director::shared()->getContentScaleFactor());
  const Vec2 corner =
      buildings_->converCoordToPosition({tile.x + info.width / 2.f, tile.y + info.height / 2.f});
  const Vec2 middle = corner + Vec2{cell.width / 2, cell.height / 2};
  const Size away = cell * (info.width == 3 ? 1.5f : 1);
  static constexpr Vec2 kSides[] = {{1, 1}, {-1, -1}, {-1, 1}, {1, -1}};
  for (size_t i = 0; i < arrows_.size(); ++i) {
    arrows_[i]->setPosition(middle + Vec2{kSides[i].x * away.width, kSides[i].y * away.height});
    arrows_[i]->setVisible(true);
  }
}

void ObliqueMap::hideArrows() {
  for (Sprite* arrow : arrows_) arrow->setVisible(false);
}

void ObliqueMap::updateBuildLabelPos(const MapBuilding& building) {
  Vec2 place = getPositionForAnchorPoint(building, building.info.anchorHeight);
  if (BuildingTimers::isBuildBuilding(building.serial)) place.y += 44;  // the bar is there
  name_->setString(LocalDataManage::SharedIntance()->GetPropertyName(building.type, "GameIDName"));
  name_->setPosition(place);
  name_->setVisible(true);
  level_->setString(LocalizedFormat("%d级", "建筑等级", {building.level}));
  level_->setPosition(place.x, place.y - 19);
  level_->setVisible(true);
  timers_.updateBuildingAnimatePosAndPressBar(building);
}

void ObliqueMap::hideBuildLabel() {
  name_->setVisible(false);
  level_->setVisible(false);
}
