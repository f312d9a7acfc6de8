#pragma once

#include <map>
#include <memory>
#include <unordered_map>

#include "engine/graphics/Sprite.h"

namespace eng {

class TileMap;

struct TileSet {
  int first = 1;
  Size tile;  ///< pixels
  Ref<Texture> texture;
};

/// What all layers of a map share.
struct TileGrid {
  int width = 0, height = 0;  ///< in tiles
  Size tile;                  ///< pixels
  bool oblique = false;
  std::vector<TileSet> sets;
};

using TileProperties = std::map<std::string, std::string>;

/// One grid of tiles. Cells count from the top left; those outside are never read or written. Only what the
/// window shows is drawn.
class TileLayer : public Node {
 public:
  /// `ids` by rows; missing ones are 0.
  bool init(std::shared_ptr<const TileGrid> grid, TileProperties properties, std::vector<int> ids);

  /// 0 means "no tile".
  int getTileId(int x, int y) const;
  /// Also changes a sprite already handed out. 0 and −1 both take the tile away.
  void setTileId(int id, int x, int y);
  /// The sprite of one tile, a child of the layer, made on the first call; null where there is no tile. It
  /// scales about its lower-left corner.
  Sprite* getTileSprite(int x, int y);
  /// The cell's lower-left corner.
  Vec2 getTilePosition(int x, int y) const;
  /// "" where there is none.
  std::string getProperty(const std::string& name) const;
  void draw(Renderer& renderer, const Transform& toWorld, float opacity) override;

 private:
  bool has(int x, int y) const { return x >= 0 && y >= 0 && x < grid_->width && y < grid_->height; }
  void drawTile(Renderer& renderer, const Transform& toWorld, Tint tint, int x, int y);

  std::shared_ptr<const TileGrid> grid_;
  TileProperties properties_;
  std::vector<int> ids_;
  std::unordered_map<int, Ref<Sprite>> sprites_;  // by cell
};

/// A file of tile layers, which are its children with z 1, 2, 3 …
class TileMap : public Node {
 public:
  /// Null, with one log line, for a missing or broken file.
  static TileMap* create(const std::string& file);
  bool init(const std::string& file);

  /// In tiles.
  Size getMapSize() const { return {float(grid_->width), float(grid_->height)}; }
  /// In pixels, as in the file; tiles are laid out at half of it.
  Size getTileSize() const { return grid_->tile; }
  /// By its name in the file; null where there is none.
  TileLayer* getLayer(const std::string& name) const;
  /// "" where there is none.
  std::string getProperty(const std::string& name) const;

 private:
  std::shared_ptr<const TileGrid> grid_;
  TileProperties properties_;
};

}  // namespace eng
