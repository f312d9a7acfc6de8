/*
 * Keeps the buildings that stand on the city's tile map, with their pictures and the ground they
 * take. A table read at the start gives size, offsets and picture for each type and level; adding
 * a building copies its row, creates the sprites and takes the ground, and removing it undoes
 * this. Sprites get their position through place(), which turns tiles into points. Moving the
 * pictures alone changes neither the building's tile nor the ground, so ground has to be freed
 * with the tile and size it was taken with.
 */
#include "GameLayer/LayerModule/MainMapLayer/TMXObjectGroupExtend.h"

#include <algorithm>

#include "GameClass/DefineModule/BuildingType.h"
#include "engine/action/Action.h"
#include "engine/base/Files.h"
#include "engine/scene/Director.h"

using namespace eng;

// Actions of a building's sprite.
static constexpr int kJump = 2, kBlink = 3;

TMXObjectGroupExtend::TMXObjectGroupExtend(TileMap* map)
    : map_(map),
      infos_(readBuildingInfos(files::copyFileToWriteablePath("BuildsData/L_Builds.csv", false).c_str())) {
  // Needs the table, which the initializers have just read. This ground is taken before the first
  // building is added.
  for (const BuildingInfo& info : infos_) ground_.set(info.artX, info.artY, 0, 0, true);
}

int TMXObjectGroupExtend::getImageIndexWithBuildIDAndLevel(int type, int level) const {
  const BuildingInfo* info = getInfo(type, level);
  return info ? info->image : -1;
}

static std::string pictureFile(int type, int image) {
  char name[64];
  // Type 3 with image 7 gives "buildPacker/3_07.png".
  std::snprintf(name, sizeof(name), "buildPacker/%d_%02d.png", type, image);
  return name;
}

// RGBA4444 takes two bytes for a pixel where RGBA8888 takes four, so the wall's picture needs half
// the memory.
SpriteFrame* TMXObjectGroupExtend::getPicture(int type, int image) {
  // The wall is larger than a window.
  Texture::setDefaultFormat(type == BuildingType::Wall ? TextureFormat::RGBA4444 : TextureFormat::RGBA8888);
  Texture* texture = TextureCache::shared()->add(pictureFile(type, image));
  // The format is a global default. Left at 4444, it would coarsen every texture loaded
  // afterwards.
  Texture::setDefaultFormat(TextureFormat::RGBA8888);
  return texture ? SpriteFrame::create(texture) : nullptr;
}

// The buildings are in a std::list, so the pointer stays valid while others are added or removed,
// until this building itself goes.
MapBuilding* TMXObjectGroupExtend::getDicFromObjects(int serial) {
  const auto found = std::ranges::find(buildings_, serial, &MapBuilding::serial);
  return found == buildings_.end() ? nullptr : &*found;
}

// Searches from the back, so where two buildings cover a tile the one added later wins, such as a
// new one that is still held over another.
MapBuilding* TMXObjectGroupExtend::getBuildingAt(Tile tile) {
  const auto found = std::find_if(buildings_.rbegin(), buildings_.rend(),
                                  [tile](const MapBuilding& it) { return it.covers(tile); });
  return found == buildings_.rend() ? nullptr : &*found;
}

MapBuilding* TMXObjectGroupExtend::addBuilding(const BuildStruct& building) {
  const BuildingInfo* info = getInfo(building.type, building.level);
  if (!info) return nullptr;
  const Tile tile = building.type == BuildingType::Wall ? kCityWallTile : Tile{building.x, building.y};
  buildings_.push_back({building.serial, building.type, building.level, tile, *info, {}, {}});
  // The sprites have to be stored in the list's own element, so the work goes on with that one and
  // not with a copy.
  MapBuilding& added = buildings_.back();
  addBingingSprites(added);
  if (added.serial != kNewBuilding) setMapInfoCollision(added);
  return &added;
}

void TMXObjectGroupExtend::addBingingSprites(MapBuilding& building) {
  if (building.type != BuildingType::Wall) {
    building.spriteBg =
        Sprite::createWithFrameName("buildBg_" + std::to_string(building.info.height) + ".png");
    // Anchored at the lower left, because converCoordToPosition() returns that corner of a tile.
    building.spriteBg->setAnchorPoint(0, 0);
    building.spriteBg->setVisible(false);
    map_->addChild(building.spriteBg);
  }
  building.sprite = Sprite::createWithFrame(getPicture(building.type, building.info.image));
  building.sprite->setAnchorPoint(0, 0);
  map_->addChild(building.sprite);
  place(building, building.tile);
}

void TMXObjectGroupExtend::removeBuilding(int serial) {
  const MapBuilding* building = getDicFromObjects(serial);
  if (!building) return;
  // A building that is still being placed took no ground. Freeing its tiles could clear those of a
  // building beneath it.
  if (serial != kNewBuilding) setMapInfoCompatible(*building);
  building->sprite->removeFromParent();
  if (building->spriteBg) building->spriteBg->removeFromParent();
  // Has to be last: the pointer used above leads into the list and dangles after this.
  buildings_.remove_if([serial](const MapBuilding& it) { return it.serial == serial; });
}

bool TMXObjectGroupExtend::setLevel(MapBuilding& building, int level) {
  // Recorded even when the method then returns false, since several levels may share one picture.
  building.level = level;
  const BuildingInfo* info = getInfo(building.type, level);
  if (!info || info->name == building.info.name) return false;
  // The former image number is saved here because the wall's old texture is dropped by it below,
  // after the sprite has its new picture.
  const int former = std::exchange(building.info, *info).image;
  building.sprite->setDisplayFrame(getPicture(building.type, info->image));
  if (building.type == BuildingType::Wall) TextureCache::shared()->remove(pictureFile(building.type, former));
  return true;
}

// The given tile isn't stored. A later place() with the building's own tile, as in endJump(), puts
// the pictures back.
void TMXObjectGroupExtend::updateObjectAndSpriteCoord(const MapBuilding& building, Tile tile) {
  place(building, building.type == BuildingType::Wall ? building.tile : tile);
}

void TMXObjectGroupExtend::startPulse(const MapBuilding& building) {
  // Puts the sprite back on its tile first. Without this, a pulse started in mid-jump would take
  // that raised position as its landing place.
  endPulse(building);
  Sprite* sprite = building.sprite;
  sprite->runAction(easeBackOut(jumpTo(0.3f, sprite->getPosition(), 10, 1)))->setTag(kJump);
  sprite->runAction(repeatForever(sequence(tintTo(1, {100, 100, 100}), tintTo(1, colors::white))))
      ->setTag(kBlink);
}

void TMXObjectGroupExtend::endPulse(const MapBuilding& building) {
  endJump(building);
  building.sprite->stopActionByTag(kBlink);
  building.sprite->setColor(colors::white);
}

void TMXObjectGroupExtend::endJump(const MapBuilding& building) {
  // A jump that is cut short leaves the sprite in the air, so it is placed on its tile again. The
  // blinking has its own tag and goes on.
  building.sprite->stopActionByTag(kJump);
  place(building, building.tile);
}

void TMXObjectGroupExtend::place(const MapBuilding& building, Tile tile) {
  const Vec2 art{float(tile.x + building.info.offsetX), float(tile.y + building.info.offsetY)};
  const bool large = building.info.packer == 2;  // it stands half a tile lower
  building.sprite->setPosition(converCoordToPosition(large ? art + Vec2{0.5f, 0.5f} : art));
  if (!building.spriteBg) return;
  // For a large building the ground lies exactly where the sprite does. For others, half a tile
  // less in x and half more in y cancel out in height and shift it half a tile's width to the
  // left.
  building.spriteBg->setPosition(converCoordToPosition(art + Vec2{large ? 0.5f : -0.5f, 0.5f}));
}

Vec2 TMXObjectGroupExtend::converCoordToPosition(Vec2 tile) const {
  // The tile size comes in pixels and is divided by the content scale to get points.
  const Size cell = map_->getTileSize() * (1 / Director::shared()->getContentScaleFactor());
  const Size map = map_->getMapSize();
  // On a map of 40 by 40 with tiles of 64 by 32, tile (0, 0) is at (1248, 1248) and tile (1, 0) at
  // (1280, 1232), so one more in x goes right and down.
  return {cell.width / 2 * (map.width + tile.x - tile.y - 1),
          cell.height / 2 * (2 * map.height - tile.x - tile.y - 2)};
}
