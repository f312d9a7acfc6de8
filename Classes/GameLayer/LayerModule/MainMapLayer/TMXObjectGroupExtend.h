#pragma once

#include <list>
#include <string>
#include <vector>

#include "GameClass/Rules/BuildingInfo.h"
#include "GameClass/Rules/CityGround.h"
#include "GameClass/Rules/CityRecords.h"
#include "engine/graphics/Sprite.h"
#include "engine/map/TileMap.h"

/// x counts to the lower right, y to the lower left.
struct Tile {
  int x = 0, y = 0;
  friend Tile operator-(Tile a, Tile b) { return {a.x - b.x, a.y - b.y}; }
  friend bool operator==(Tile, Tile) = default;
};

/// A building as the city map shows it.
struct MapBuilding {
  int serial = 0, type = 0, level = 0;
  Tile tile;  ///< the uppermost one
  BuildingInfo info;
  eng::Ref<eng::Sprite> sprite;
  eng::Ref<eng::Sprite> spriteBg;  ///< shows its ground while it is moved; the wall has none

  bool covers(Tile place) const {
    const Tile inside = place - tile;
    return inside.x >= 0 && inside.x <= info.width && inside.y >= 0 && inside.y <= info.height;
  }
};

/// The buildings on the city's tile map, and which ground is free. Positions are places on the map in points.
class TMXObjectGroupExtend : public eng::Object {
 public:
  /// The serial of a building that the player is still placing: its ground isn't taken yet.
  static constexpr int kNewBuilding = 999;
  /// Where the wall stands, whatever the server says.
  static constexpr Tile kCityWallTile{4, 24};

  explicit TMXObjectGroupExtend(eng::TileMap* map);

  // What the table says of a building type at a level.

  /// −1 when it has no row.
  int getImageIndexWithBuildIDAndLevel(int type, int level) const;
  /// Null when it has no row.
  const BuildingInfo* getInfo(int type, int level) const { return findBuildingInfo(infos_, type, level); }
  /// The picture with this number of a building type.
  static eng::SpriteFrame* getPicture(int type, int image);

  // The buildings

  const std::list<MapBuilding>& getObjects() const { return buildings_; }
  /// Null when the map has no such building.
  MapBuilding* getDicFromObjects(int serial);
  /// The building whose ground has this tile; null for free ground.
  MapBuilding* getBuildingAt(Tile tile);
  /// Null for a building without a row in the table.
  MapBuilding* addBuilding(const BuildStruct& building);
  void removeBuilding(int serial);
  /// Shows the building as its level asks. False where the picture stays the same.
  bool setLevel(MapBuilding& building, int level);
  /// Moves the pictures only: the building still belongs to its own tile. The wall never moves.
  void updateObjectAndSpriteCoord(const MapBuilding& building, Tile tile);

  /// A jump, then a beat of light and dark until it ends.
  void startPulse(const MapBuilding& building);
  void endPulse(const MapBuilding& building);
  /// The building no longer jumps, so that it can be moved.
  void endJump(const MapBuilding& building);

  // The ground

  void setMapInfoCollision(const MapBuilding& building) { setTaken(building, true); }
  void setMapInfoCompatible(const MapBuilding& building) { setTaken(building, false); }
  /// Whether the building could stand on this tile.
  bool isFree(const BuildingInfo& info, Tile tile) const {
    return ground_.isFree(tile.x, tile.y, info.width, info.height);
  }
  /// The lower left corner of a tile, also of a place between tiles.
  eng::Vec2 converCoordToPosition(eng::Vec2 tile) const;

 private:
  void addBingingSprites(MapBuilding& building);
  void place(const MapBuilding& building, Tile tile);
  void setTaken(const MapBuilding& building, bool taken) {
    ground_.set(building.tile.x, building.tile.y, building.info.width, building.info.height, taken);
  }

  eng::TileMap* const map_;  // its owner owns this too
  std::vector<BuildingInfo> infos_;
  std::list<MapBuilding> buildings_;
  CityGround ground_;
};
