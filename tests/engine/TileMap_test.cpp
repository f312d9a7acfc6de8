#include "engine/map/TileMap.h"

#include "tests/support/OffscreenWindow.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

class TileMaps : public testing::Test {
 protected:
  TileMaps() {
    // Tiles 1, 2 and 3 are red, green and blue, 40 pixels wide and 20 high.
    Image tiles{40, 60, {}};
    for (int i = 0; i < 40 * 60; ++i) {
      const int tile = i / (40 * 20);
      tiles.pixels.insert(tiles.pixels.end(), {uint8_t(tile == 0 ? 255 : 0), uint8_t(tile == 1 ? 255 : 0),
                                               uint8_t(tile == 2 ? 255 : 0), 255});
    }
    EXPECT_TRUE(tiles.save(folder.path() + "tiles.png"));
  }
  TileMap* load(const std::string& attributes, const std::string& content) {
    folder.put("maps/map.tmx", "<map " + attributes +
                                   R"(><tiles first="1" image="../tiles.png" tile="40 20"/>)" + content +
                                   "</map>");
    return TileMap::create("maps/map.tmx");
  }

  WritableFolder folder;
  OffscreenWindow window;
};

constexpr Color kRed{255, 0, 0}, kGreen{0, 255, 0}, kBlue{0, 0, 255}, kBlack{0, 0, 0};

TEST_F(TileMaps, LayTheirCellsOut) {
  const char* const layer = R"(<layer name="a"/>)";
  const struct {
    const char* attributes;
    int x, y;
    Vec2 corner;
  } cases[] = {
      {R"(size="300 300" tile="32 32")", 0, 0, {0, 299 * 16}},
      {R"(size="300 300" tile="32 32")", 2, 299, {32, 0}},
      {R"(kind="oblique" size="28 28" tile="92 46")", 0, 0, {23 * 27, 11.5f * 54}},
      {R"(kind="oblique" size="28 28" tile="92 46")", 27, 0, {23 * 54, 11.5f * 27}},
      {R"(kind="oblique" size="28 28" tile="92 46")", 27, 27, {23 * 27, 0}},
      {R"(kind="oblique" size="28 28" tile="92 46")", 4, 24, {23 * 7, 11.5f * 26}},
  };
  for (const auto& c : cases) {
    TileMap* map = load(c.attributes, layer);
    ASSERT_TRUE(map);
    EXPECT_EQ(map->getLayer("a")->getTilePosition(c.x, c.y), c.corner) << c.attributes << c.x << ' ' << c.y;
    EXPECT_EQ(map->getContentSize(), (Size{map->getMapSize().width * map->getTileSize().width / 2,
                                           map->getMapSize().height * map->getTileSize().height / 2}));
  }
}

TEST_F(TileMaps, HoldLayersCellsAndSprites) {
  TileMap* map = load(R"(size="3 2" tile="20 20")", R"(
      <layer name="palette" visible="0"><property name="packerid" value="2"/><cells>1 2 3 0*2 -1</cells></layer>
      <layer name="shown"/>)");
  ASSERT_TRUE(map);
  TileLayer* palette = map->getLayer("palette");
  TileLayer* shown = map->getLayer("shown");
  ASSERT_TRUE(palette && shown);
  EXPECT_EQ(map->getLayer("other"), nullptr);
  EXPECT_EQ(palette->getProperty("packerid"), "2");
  EXPECT_EQ(shown->getZOrder(), 2);
  EXPECT_FALSE(palette->isVisible());

  // Row 0 is the top one.
  shown->setTileId(palette->getTileId(2, 0), 1, 0);
  EXPECT_EQ(colorAt(window.pictureOf(map), {15, 15}), kBlue);
  EXPECT_EQ(colorAt(window.pictureOf(map), {15, 5}), kBlack);

  // Outside and empty cells have nothing.
  for (const auto& [x, y] : {std::pair{-1, 0}, {3, 0}, {0, 2}, {300, -1}, {2, 1}}) {
    shown->setTileId(x == 2 ? -1 : 1, x, y);
    EXPECT_EQ(shown->getTileId(x, y), 0);
    EXPECT_EQ(shown->getTileSprite(x, y), nullptr);
  }

  // A castle at a quarter of its size stands at the corner of its cell and changes its look.
  Sprite* castle = shown->getTileSprite(1, 0);
  ASSERT_TRUE(castle);
  EXPECT_EQ(shown->getTileSprite(1, 0), castle);
  castle->setScale(0.25f);
  shown->setTileId(2, 1, 0);
  const Image picture = window.pictureOf(map);
  EXPECT_EQ(colorAt(picture, {14, 12}), kGreen);
  EXPECT_EQ(colorAt(picture, {16, 12}), kBlack);
  shown->setTileId(0, 1, 0);
  EXPECT_EQ(colorAt(window.pictureOf(map), {12, 12}), kBlack);
  EXPECT_EQ(shown->getTileSprite(1, 0), nullptr);
}

TEST_F(TileMaps, DrawWhateverReachesIntoTheWindow) {
  // One tile on black ground, at places around the window's edges; the tile is larger than the cell.
  for (const char* kind : {"orthogonal", "oblique"}) {
    TileMap* map =
        load("kind=\"" + std::string(kind) + R"(" size="30 20" tile="20 10")", R"(<layer name="a"/>)");
    ASSERT_TRUE(map);
    TileLayer* layer = map->getLayer("a");
    layer->setScale(2);
    for (const auto& [x, y] : {std::pair{0, 0}, {29, 0}, {0, 19}, {29, 19}, {13, 7}}) {
      layer->setTileId(1, x, y);
      const Vec2 corner = layer->getTilePosition(x, y) * 2;
      for (const Vec2 at : {Vec2{-39, -19}, {479, 319}, {-39, 319}, {479, -19}, {100, 100}}) {
        map->setPosition(at - corner);
        const Image picture = window.pictureOf(map);
        const Vec2 seen{std::clamp(at.x + 20, 0.5f, 479.5f), std::clamp(at.y + 10, 0.5f, 319.5f)};
        EXPECT_EQ(colorAt(picture, seen), kRed)
            << kind << ' ' << x << ' ' << y << " at " << at.x << ' ' << at.y;
      }
      layer->setTileId(0, x, y);
    }
  }
}

TEST_F(TileMaps, BrokenOnesGiveOneLineAndNothingElse) {
  const std::string good = R"(size="2 2" tile="20 20")";
  const struct {
    std::string attributes, content;
  } cases[] = {
      {"", ""},
      {R"(size="2 -2" tile="20 20")", ""},
      {R"(size="99999 99999" tile="20 20")", ""},
      {good, "<layer><cells>1*5</cells></layer>"},
      {good, "<layer><cells>1*99999999999999999999</cells></layer>"},
      {good, "<layer><cells>1 x</cells></layer>"},
      {good, "<layer><cells>1*</cells></layer>"},
      {good, "<layer>"},
      {good, R"(<tiles first="-2147483648" image="tiles.png" tile="10 10"/>)"},
  };
  for (const auto& c : cases) {
    testing::internal::CaptureStderr();
    EXPECT_EQ(load(c.attributes, c.content), nullptr) << c.attributes << c.content;
    const std::string log = testing::internal::GetCapturedStderr();
    EXPECT_EQ(log.find("tile map \"maps/map.tmx\" is broken"), 0u) << log;
  }
  EXPECT_EQ(TileMap::create("lost.tmx"), nullptr);
  // Without its picture it still gives places.
  std::remove((folder.path() + "tiles.png").c_str());
  TextureCache::shared()->removeAll();
  TileMap* map = load(good, R"(<layer name="a"><cells>1*4</cells></layer>)");
  ASSERT_TRUE(map);
  window.pictureOf(map);
}

}  // namespace
