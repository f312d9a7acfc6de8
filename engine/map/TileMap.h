#pragma once

#include <map>

#include "engine/graphics/Sprite.h"

namespace eng {

class TileMap;

struct TileSet {
  int first = 1;
  Size tile;  ///< pixels
  Ref<Texture> texture;
};

/// One grid of tiles. Cells count from the top left; those outside are never read or written. Ids 0 and −1
/// both mean "no tile".
class TileLayer : public Node {
 public:
  int getTileId(int x, int y) const;
  /// Also changes a sprite already handed out.
  void setTileId(int id, int x, int y);
  /// The sprite of one tile, made on the first call; null where there is none.
  Sprite* getTileSprite(int x, int y);
  /// The cell's lower-left corner.
  Vec2 getTilePosition(int x, int y) const;
  const std::string& getName() const { return name_; }
  std::string getProperty(const std::string& name) const;
  TileMap* getMap() const;
  void draw(Renderer& renderer, const Transform& toWorld, float opacity) override;

 private:
  friend class TileMap;
  std::string name_;
  std::map<std::string, std::string> properties_;
  std::vector<int> ids_;
  std::map<int, Ref<Sprite>> sprites_;  // by cell
};

class TileMap : public Node {
 public:
  /// Null, with one log line, for a missing or broken file.
  static TileMap* create(const std::string& file);
  bool init(const std::string& file);

  /// In tiles.
  Size getMapSize() const { return mapSize_; }
  /// In pixels, as in the file; tiles are laid out at half of it.
  Size getTileSize() const { return tileSize_; }
  bool isOblique() const { return oblique_; }
  TileLayer* getLayer(const std::string& name) const;
  std::string getProperty(const std::string& name) const;
  /// Objects that belong to the map; the game adds its own.
  std::vector<Ref<Object>>& getObjectGroups() { return objectGroups_; }
  const std::vector<TileSet>& getTileSets() const { return tileSets_; }

 private:
  Size mapSize_, tileSize_;
  bool oblique_ = false;
  std::map<std::string, std::string> properties_;
  std::vector<Ref<Object>> objectGroups_;
  std::vector<TileSet> tileSets_;
};

}  // namespace eng
