#include "engine/map/TileMap.h"
#include "engine/scene/Director.h"
#include "tests/tour/Tour.h"

using namespace eng;

TEST_P(Tour, Maps) {
  // The ground of the world, and castles of the palette on every third cell.
  Node* world = Node::create();
  TileMap* ground = TileMap::create("WorldMap/WorldMapSingle.tmx");
  TileMap* castles = TileMap::create("WorldMap/WorldMap.tmx");
  ASSERT_TRUE(ground && castles);
  world->addChild(ground);
  world->addChild(castles);
  TileLayer* shown = castles->getLayer("ShowCityBuildLayer");
  shown->setScale(2);
  for (int i = 0; i < 12; ++i) shown->setTileId(1 + i % 8, 3 * i, 299 - 2 * i);
  show(world);
  picture("world_map");

  // The city's grid is turned: cells in a row go down to the right.
  TileMap* city = TileMap::create("MainCityMap/MainMap.tmx");
  ASSERT_TRUE(city);
  TileLayer* cells = city->getLayer("housesBgLayer");
  for (int i = 0; i < 28; ++i) {
    cells->setTileId(1, i, 0);
    cells->setTileId(1, 14, i);
  }
  city->setScale(Director::shared()->getWinSize().width / city->getContentSize().width);
  show(city);
  picture("city_map");
}
