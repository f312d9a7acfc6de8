#include <cmath>

#include "engine/map/TileMap.h"
#include "engine/scene/Director.h"

namespace eng {

namespace {

/// The tile's place in its texture, in pixels from the top left; null where no set has it.
const TileSet* findTile(const TileGrid& grid, int id, Rect& pixels) {
  for (const TileSet& set : grid.sets) {
    if (!set.texture) continue;
    const int columns = int(set.texture->getPixelsWide() / set.tile.width);
    const int rows = int(set.texture->getPixelsHigh() / set.tile.height);
    const int index = id - set.first;
    if (index < 0 || index >= columns * rows) continue;
    pixels = {{index % columns * set.tile.width, index / columns * set.tile.height}, set.tile};
    return &set;
  }
  return nullptr;
}

/// Whole numbers from `from` to `to`, both inside `lowest` and `highest`.
std::pair<int, int> range(float from, float to, int lowest, int highest) {
  return {int(std::ceil(std::clamp(from, float(lowest), float(highest)))),
          int(std::floor(std::clamp(to, float(lowest), float(highest))))};
}

}  // namespace

bool TileLayer::init(std::shared_ptr<const TileGrid> grid, TileProperties properties, std::vector<int> ids) {
  grid_ = std::move(grid);
  properties_ = std::move(properties);
  ids_ = std::move(ids);
  ids_.resize(size_t(grid_->width) * grid_->height);
  return true;
}

int TileLayer::getTileId(int x, int y) const {
  return has(x, y) ? std::max(0, ids_[size_t(y) * grid_->width + x]) : 0;
}

void TileLayer::setTileId(int id, int x, int y) {
  if (!has(x, y)) return;
  const int cell = y * grid_->width + x;
  ids_[cell] = std::max(0, id);
  const auto sprite = sprites_.find(cell);
  if (sprite == sprites_.end()) return;
  Rect pixels;
  if (const TileSet* set = findTile(*grid_, id, pixels)) {
    sprite->second->setDisplayFrame(SpriteFrame::create(set->texture, pixels));
  } else {
    removeChild(sprite->second);
    sprites_.erase(sprite);
  }
}

Sprite* TileLayer::getTileSprite(int x, int y) {
  Rect pixels;
  const TileSet* set = findTile(*grid_, getTileId(x, y), pixels);
  if (!set) return nullptr;
  Ref<Sprite>& sprite = sprites_[y * grid_->width + x];
  if (!sprite) {
    sprite = Sprite::createWithFrame(SpriteFrame::create(set->texture, pixels));
    sprite->setAnchorPoint(0, 0);
    sprite->setPosition(getTilePosition(x, y));
    addChild(sprite);
  }
  return sprite;
}

Vec2 TileLayer::getTilePosition(int x, int y) const {
  const Size tile = grid_->tile * (1 / Director::shared()->getContentScaleFactor());
  if (!grid_->oblique) return {x * tile.width, (grid_->height - 1 - y) * tile.height};
  return {tile.width / 2 * (grid_->width + x - y - 1), tile.height / 2 * (2 * grid_->height - x - y - 2)};
}

std::string TileLayer::getProperty(const std::string& name) const {
  const auto found = properties_.find(name);
  return found == properties_.end() ? "" : found->second;
}

void TileLayer::draw(Renderer& renderer, const Transform& toWorld, float opacity) {
  Transform fromWorld;
  if (opacity <= 0 || !toWorld.invert(fromWorld)) return;
  const float scale = 1 / Director::shared()->getContentScaleFactor();
  const Size tile = grid_->tile * scale;
  Size largest;
  for (const TileSet& set : grid_->sets) {
    largest = {std::max(largest.width, set.tile.width * scale),
               std::max(largest.height, set.tile.height * scale)};
  }
  // Where the lower-left corner of a tile may lie that reaches into the window.
  Rect area = fromWorld.bounds(renderer.getVisibleRect());
  area = {area.x - largest.width, area.y - largest.height, area.width + largest.width,
          area.height + largest.height};

  const Tint tint(getColor(), opacity);
  const int width = grid_->width, height = grid_->height;
  if (!grid_->oblique) {
    const auto [left, right] = range(area.x / tile.width, area.maxX() / tile.width, 0, width - 1);
    const auto [top, bottom] =
        range(height - 1 - area.maxY() / tile.height, height - 1 - area.y / tile.height, 0, height - 1);
    for (int y = top; y <= bottom; ++y) {
      for (int x = left; x <= right; ++x) drawTile(renderer, toWorld, tint, x, y);
    }
    return;
  }
  // `down` = x + y counts the rows as they are seen, `across` = x − y the places in them.
  const auto [top, bottom] = range(2 * height - 2 - area.maxY() * 2 / tile.height,
                                   2 * height - 2 - area.y * 2 / tile.height, 0, width + height - 2);
  const auto [left, right] = range(area.x * 2 / tile.width - width + 1,
                                   area.maxX() * 2 / tile.width - width + 1, 1 - height, width - 1);
  for (int down = top; down <= bottom; ++down) {
    for (int across = left + ((left + down) & 1); across <= right; across += 2) {
      drawTile(renderer, toWorld, tint, (down + across) / 2, (down - across) / 2);
    }
  }
}

void TileLayer::drawTile(Renderer& renderer, const Transform& toWorld, Tint tint, int x, int y) {
  const int id = getTileId(x, y);
  Rect pixels;
  const TileSet* set = id ? findTile(*grid_, id, pixels) : nullptr;
  if (!set || sprites_.contains(y * grid_->width + x)) return;
  const Texture& texture = *set->texture;
  const Transform toTexture{1.f / texture.getPixelsWide(), 0, 0, 1.f / texture.getPixelsHigh(), 0, 0};
  // Half a pixel stays out at each edge, so that the tile's neighbours in the texture never shine in.
  const Rect part{pixels.x + 0.5f, pixels.maxY() - 0.5f, pixels.width - 1, 1 - pixels.height};
  const Size size = set->tile * (1 / Director::shared()->getContentScaleFactor());
  setQuad(renderer.add(set->texture, Blend::Normal, 1), toWorld, {getTilePosition(x, y), size}, tint,
          toTexture, part);
}

}  // namespace eng
