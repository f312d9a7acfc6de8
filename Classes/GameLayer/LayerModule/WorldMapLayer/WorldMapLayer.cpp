#include "GameLayer/LayerModule/WorldMapLayer/WorldMapLayer.h"

#include <cmath>

#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/WorldMapData/LocalWorldMapData.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapControl.h"
#include "GameLayer/CGeneralLayerManage.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldGotoCityBtn.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldMainLayer.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldMapRightLayer.h"
#include "engine/scene/Director.h"

using namespace eng;

namespace {

constexpr int kCells = WorldMapDataManage::kCells, kBlockCells = WorldMapDataManage::kBlockCells;
constexpr float kScale = 2;            // of the map in the window
constexpr float kCell = 32;            // points of the map
constexpr float kCastleScale = 0.25f;  // a tile of the castle layer fills its cell
// The map can be drawn so far from the window's edges that no cell stays below the panel or the little map.
constexpr float kMapMargin = 140;
constexpr float kTapDistance = 8;

Weak<WorldMapLayer> mapLayer;

/// A number that looks random, the same for each cell.
unsigned scatter(int x, int y) {
  unsigned number = unsigned(x) * 73856093u ^ unsigned(y) * 19349663u;
  number = (number ^ number >> 15) * 0x2c1b3c6du;
  number = (number ^ number >> 12) * 0x297a2d39u;
  return number ^ number >> 15;
}

}  // namespace

WorldMapLayer* WorldMapLayer::getInstance() {
  return mapLayer;
}

bool WorldMapLayer::init() {
  if (!Layer::init()) return false;
  mapLayer = this;
  auto* grid = playerData<WorldMapDataManage>();
  grid->ResetWorldMapStatus();
  const PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo();
  if (own) grid->SetPlayerPosition(own->cellX, own->cellY, own->playerId);
  LoadMapInfo();
  return tileMap_ && land_;
}

WorldMapLayer::~WorldMapLayer() {
  TextureCache::shared()->removeUnused();
}

void WorldMapLayer::LoadMapInfo() {
  tileMap_ = TileMap::create("WorldMap/WorldMap.tmx");
  land_ = TileMap::create("WorldMap/Land.tmx");
  if (!tileMap_ || !land_) return;
  addChild(tileMap_);
  tileMap_->setScale(kScale);
  tileMap_->setContentSize({kCells * kCell, kCells * kCell});
  paletteLayer_ = tileMap_->getLayer("CityBuildLayer");
  castleLayer_ = tileMap_->getLayer("ShowCityBuildLayer");
  castleLayer_->setTileId(0, 0, 1);
  castleLayer_->setScale(Director::shared()->getContentScaleFactor());
  selectSprite_ = Sprite::createWithFile("WorldMap/WapSelect.png");
  selectSprite_->setAnchorPoint(0, 0);
  selectSprite_->setScale(0.5f);
  tileMap_->addChild(selectSprite_, 10);

  setTouchEnabled(true);
  follow(this, &WorldMapLayer::refresh);
  CGeneralLayerManage::SharedIntance()->addNodeOnScene(WorldMainLayer::create(), 2, 0);
  WorldGotoCityBtn::getInstance()->BtnSelfPressed();
}

// The camera

void WorldMapLayer::TransCameraToPlayerArea(int x, int y) {
  const bool onMap = WorldMapDataManage::isCell(x, y);
  const Size window = Director::shared()->getWinSize();
  const Vec2 corner = onMap ? getCorner(x, y) : getCorner(kCells / 2, kCells / 2);
  moveTo(Vec2{window.width / 2, window.height / 2} - (corner + Vec2{kCell / 2, kCell / 2}) * kScale);
  requestBlocks();
  ShowSelectAt(x, y);
}

void WorldMapLayer::setViewPointCenter(Vec2 delta) {
  moveTo(tileMap_->getPosition() + delta);
}

void WorldMapLayer::moveTo(Vec2 position) {
  const Size window = Director::shared()->getWinSize();
  const float size = kCells * kCell * kScale;
  tileMap_->setPosition(std::clamp(position.x, window.width - size - kMapMargin, kMapMargin),
                        std::clamp(position.y, window.height - size - kMapMargin, kMapMargin));
  showGround();
  SetNowShowMap();
  if (WorldMainLayer* display = WorldMainLayer::getInstance()) display->updateLittleScreenPos(tileMap_);
}

void WorldMapLayer::ShowSelectAt(int x, int y) {
  selectSprite_->setVisible(WorldMapDataManage::isCell(x, y));
  selectSprite_->setPosition(getCorner(x, y));
  if (auto* panel = WorldMapRightLayer::getInstance()) panel->PlayerInfoUpdate(x, y);
}

Vec2 WorldMapLayer::getCorner(int x, int y) const {
  return {x * kCell, (kCells - 1 - y) * kCell};
}

WorldMapLayer::Area WorldMapLayer::getCellsInView() const {
  const Size window = Director::shared()->getWinSize();
  const Vec2 low = tileMap_->convertToNodeSpace({0, 0});
  const Vec2 high = tileMap_->convertToNodeSpace({window.width, window.height});
  const auto cell = [](float points) { return std::clamp(int(points / kCell), 0, kCells - 1); };
  return {cell(low.x), kCells - 1 - cell(high.y), cell(high.x), kCells - 1 - cell(low.y)};
}

void WorldMapLayer::requestBlocks() {
  const Area cells = getCellsInView();
  auto* control = controlModule<WorldMapControl>();
  for (int y = cells.top / kBlockCells; y <= cells.bottom / kBlockCells; ++y) {
    for (int x = cells.left / kBlockCells; x <= cells.right / kBlockCells; ++x) {
      if (!control->IsBlockRequested(x, y)) control->ReqBlockPlayersPos(x, y);
    }
  }
}

// Touches

WorldMapLayer::Place WorldMapLayer::GetTouchPoint(const Touch* touch) const {
  const Vec2 point = tileMap_->convertToNodeSpace(touch->getLocation());
  return {int(std::floor(point.x / kCell)), kCells - 1 - int(std::floor(point.y / kCell))};
}

void WorldMapLayer::onTouchesBegan(const std::vector<Touch*>& touches, TouchEvent*) {
  if (fingers_ == 0) ignored_ = moved_ = false;
  fingers_ += int(touches.size());
  if (fingers_ > 1) ignored_ = true;  // two fingers neither move the map nor choose
}

void WorldMapLayer::onTouchesMoved(const std::vector<Touch*>& touches, TouchEvent*) {
  if (ignored_) return;
  const Touch* touch = touches.front();
  const Vec2 way = touch->getLocation() - touch->getStartLocation();
  if (!moved_ && std::hypot(way.x, way.y) <= kTapDistance) return;
  moved_ = true;
  setViewPointCenter(touch->getLocation() - touch->getPreviousLocation());
}

void WorldMapLayer::onTouchesEnded(const std::vector<Touch*>& touches, TouchEvent*) {
  fingers_ -= int(touches.size());
  if (moved_) return requestBlocks();
  if (ignored_) return;
  const auto [x, y] = GetTouchPoint(touches.front());
  if (WorldMapDataManage::isCell(x, y)) ShowSelectAt(x, y);
}

void WorldMapLayer::onTouchesCancelled(const std::vector<Touch*>& touches, TouchEvent*) {
  fingers_ -= int(touches.size());
  if (moved_) requestBlocks();
}

// What the window shows

void WorldMapLayer::showGround() {
  const Size window = Director::shared()->getWinSize();
  const Vec2 low = tileMap_->convertToNodeSpace({0, 0});
  const Vec2 high = tileMap_->convertToNodeSpace({window.width, window.height});
  const auto block = [](float points) { return int(std::floor(points / (kBlockCells * kCell))); };
  constexpr int kLast = WorldMapDataManage::kBlocks - 1;
  const Area blocks{block(low.x), kLast - block(high.y), block(high.x), kLast - block(low.y)};
  if (blocks == ground_) return;
  ground_ = blocks;
  // A piece of ground that isn't seen any more lies down where one is missing.
  std::vector<Ref<Node>> free;
  for (auto it = pieces_.begin(); it != pieces_.end();) {
    if (blocks.has(it->first.first, it->first.second)) {
      ++it;
    } else {
      free.push_back(it->second);
      it = pieces_.erase(it);
    }
  }
  for (int y = blocks.top; y <= blocks.bottom; ++y) {
    for (int x = blocks.left; x <= blocks.right; ++x) {
      Ref<Node>& piece = pieces_[{x, y}];
      if (piece) continue;
      if (free.empty()) {
        Texture::setDefaultFormat(TextureFormat::RGB565);
        piece = TileMap::create("WorldMap/WorldMapSingle.tmx");
        Texture::setDefaultFormat(TextureFormat::RGBA8888);
        if (!piece) return;
        piece->setScale(kBlockCells * kCell / piece->getContentSize().width);
        tileMap_->addChild(piece, 0);
      } else {
        piece = free.back();
        free.pop_back();
      }
      piece->setPosition(getCorner(x * kBlockCells, (y + 1) * kBlockCells - 1));
      // What lies beyond the world is dark.
      const bool inWorld = WorldMapDataManage::isCell(x * kBlockCells, y * kBlockCells);
      for (Node* layer : piece->getChildren()) layer->setColor(inWorld ? colors::white : Color{70, 70, 80});
    }
  }
  for (const Ref<Node>& piece : free) piece->removeFromParent();
}

void WorldMapLayer::SetNowShowMap() {
  const Area cells = getCellsInView();
  if (cells == shown_) return;
  const Area before = std::exchange(shown_, cells);
  for (int y = before.top; y <= before.bottom; ++y) {
    for (int x = before.left; x <= before.right; ++x) {
      if (!cells.has(x, y)) hideCell(x, y);
    }
  }
  for (int y = cells.top; y <= cells.bottom; ++y) {
    for (int x = cells.left; x <= cells.right; ++x) {
      if (!before.has(x, y)) showCell(x, y);
    }
  }
}

void WorldMapLayer::refresh() {
  for (int y = shown_.top; y <= shown_.bottom; ++y) {
    for (int x = shown_.left; x <= shown_.right; ++x) showCell(x, y);
  }
}

int WorldMapLayer::chooseTile(int x, int y, int player) const {
  enum { LevelRow = 1, CityRow = 3, LookRow, LandRow = 10 };  // of the palette
  if (const WorldMapCityStruct* city = localData<LocalWorldMapData>()->CheckPosWorldCity(x, y)) {
    return paletteLayer_->getTileId(city->id - 1, CityRow);
  }
  if (player == 0) {
    // Something grows on most free cells: always the same, and with no straight border between two blocks.
    const unsigned chance = scatter(x, y);
    const int bx = (x + int(chance % 7) - 3) / kBlockCells, by = (y + int(chance / 7 % 7) - 3) / kBlockCells;
    const int land = land_->getLayer("land")->getTileId(bx, by);
    return paletteLayer_->getTileId(int(chance / 49 % 40), LandRow + land);
  }
  const PlayerInfo* info = playerData<GamePlayerInfoManage>()->GetPlayInfo(player);
  int look = info ? info->castleType : 0, level = info ? info->cityLevel : 0;
  if (player == GeneralDataManage::sharedInstance()->GetPlayID()) {
    look = cityValue(Property::CastleLook);
    level = cityValue(Property::CityLevel);
  }
  const int bought = look > 0 ? paletteLayer_->getTileId(look - 1, LookRow) : 0;
  return bought ? bought : paletteLayer_->getTileId(std::clamp(level / 5, 0, 2), LevelRow);
}

void WorldMapLayer::showCell(int x, int y) {
  const int player = playerData<WorldMapDataManage>()->GetGridPlayerID(x, y);
  if (const int tile = chooseTile(x, y, player); tile != castleLayer_->getTileId(x, y)) {
    castleLayer_->setTileId(tile, x, y);
    if (Sprite* picture = castleLayer_->getTileSprite(x, y)) picture->setScale(kCastleScale);
  }
  showName(x, y, player);
}

void WorldMapLayer::hideCell(int x, int y) {
  castleLayer_->setTileId(0, x, y);
  showName(x, y, 0);
}

void WorldMapLayer::showName(int x, int y, int player) {
  const auto found = names_.find({x, y});
  if (player == 0) {
    if (found == names_.end()) return;
    found->second->removeFromParent();
    names_.erase(found);
    return;
  }
  const PlayerInfo* info = playerData<GamePlayerInfoManage>()->GetPlayInfo(player);
  const std::string text = info && !info->nickname.empty() ? info->nickname : std::to_string(player);
  Ref<Label>& name = names_[{x, y}];
  if (!name) {
    name = Label::create(text, 12);
    name->setOutline(1, {255, 255, 255});
    name->setColor(colors::black);
    name->setPosition(getCorner(x, y) + Vec2{kCell / 2, 3});
    tileMap_->addChild(name, 100);
  }
  name->setString(text);
  constexpr float kWidest = 62;  // long names stay over their cell
  name->setScale(std::min(1.f, kWidest / name->getContentSize().width) / kScale);
  name->setTag(player);
}
