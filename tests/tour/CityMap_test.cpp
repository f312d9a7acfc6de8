#include <SDL.h>

#include <nlohmann/json.hpp>

#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/CmdHandleDelegate.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/Rules/GameTime.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "engine/scene/Director.h"
#include "tests/tour/GameTour.h"

using namespace eng;
using nlohmann::json;

namespace {

/// All buildings that a player may have: the headquarters in the middle, the others in rows around it.
json fullCity(int level, int wallLevel) {
  json buildings = json::array();
  const auto add = [&](int type, int x, int y, int itsLevel) {
    buildings.push_back(
        {{"serial", buildings.size() + 1}, {"type", type}, {"x", x}, {"y", y}, {"level", itsLevel}});
  };
  add(BuildingType::Headquarters, 12, 12, level);
  add(BuildingType::Wall, 4, 24, wallLevel);
  add(BuildingType::Warehouse, 8, 8, level);
  add(BuildingType::Academy, 16, 16, level);
  add(BuildingType::Blacksmith, 8, 17, level);
  add(BuildingType::GuardTower, 21, 21, level);
  constexpr int kTypes[] = {BuildingType::GoldMine, BuildingType::Barracks, BuildingType::MagickaValve};
  constexpr int kPlaces[][2] = {{4, 4},   {8, 4},  {13, 4},  {17, 4},  {21, 4}, {4, 8},
                                {13, 8},  {17, 8}, {21, 8},  {4, 12},  {8, 12}, {17, 12},
                                {21, 12}, {4, 17}, {12, 17}, {21, 17}, {4, 21}, {8, 21}};
  for (int i = 0; i < 18; ++i) add(kTypes[i % 3], kPlaces[i][0], kPlaces[i][1], level);
  return buildings;
}

/// Counts the server's answers to moves.
struct Moves : CmdHandleDelegate {
  Moves() : CmdHandleDelegate(1999) {}
  void cmdHandle(CommandMessage* message) override {
    count += message->Cmd() == 0x1008 && message->Action() == 39;
  }
  int count = 0;
};

}  // namespace

class CityMap : public GameTour {
 protected:
  static constexpr int kHeadquarters = 1;

  void play(const json& newPlayer = json::object()) {
    order("world", json{{"newPlayer", newPlayer}}.dump());
    enterCity();
    showAll();
  }
  void showAll() {
    map()->getMainMap()->setScale(0.1f);
    run(0.1f);
  }
  static ObliqueMap* map() { return ObliqueMap::current(); }
  static MapBuilding* building(int serial) { return map()->getOgeLayer()->getDicFromObjects(serial); }
  /// The middle of a tile in the window.
  static Vec2 at(Tile tile) {
    const Vec2 corner = map()->getOgeLayer()->converCoordToPosition({float(tile.x), float(tile.y)});
    return map()->getMainMap()->convertToWorldSpace(corner + Vec2{23, 11.5f});
  }
  /// Where the server has the building.
  Tile known(int serial) {
    const json world = json::parse(order("world"));
    for (const json& it : world["players"].front()["buildings"])
      if (it["serial"] == serial) return {it["x"], it["y"]};
    return {-1, -1};
  }
  static bool covers(const Node* node) {
    const Rect box = node->getBoundingBox();
    const Size window = Director::shared()->getWinSize();
    return box.x <= 0.01f && box.y <= 0.01f && box.maxX() >= window.width - 0.01f &&
           box.maxY() >= window.height - 0.01f;
  }
};
INSTANTIATE_TEST_SUITE_P(Window, CityMap, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);

/// Each look of the buildings, some of them at work, from far and near.
TEST_P(CityMap, Looks) {
  for (const auto& [level, wall] : {std::pair(2, 2), {5, 7}, {8, 17}, {10, 18}}) {
    json works = json::array();
    for (const int serial : {3, 7, 14})
      works.push_back({{"serial", serial}, {"begin", time(nullptr)}, {"seconds", 900}});
    play({{"buildings", fullCity(level, wall)}, {"works", works}});
    run(1);
    picture("city_far_" + std::to_string(level));
    map()->getMainMap()->setScale(9);
    run(0.1f);
    picture("city_near_" + std::to_string(level));
    order("world", R"({"players": null})");
    restart();
  }
}

TEST_P(CityMap, NoGestureShowsWhatLiesBeyond) {
  play();
  TileMap* city = map()->getMainMap();
  for (const auto& [from, to] : {std::pair(60.f, 460.f), {460.f, 40.f}, {460.f, 40.f}, {100.f, 260.f}}) {
    pinch({240, 160}, from, to);
    EXPECT_TRUE(covers(city)) << from;
  }
  for (const Vec2 way : {Vec2{400, 250}, {-400, -250}, {-400, 250}, {400, -250}}) {
    for (int i = 0; i < 3; ++i) {
      touch(Vec2{240, 160} - way * 0.5f);
      for (int step = 1; step <= 4; ++step) {
        moveTo(Vec2{240, 160} + way * (float(step) / 4 - 0.5f));
        EXPECT_TRUE(covers(city));
      }
      letGo();  // flung
      for (int frame = 0; frame < 30; ++frame) {
        run(1 / 60.f);
        EXPECT_TRUE(covers(city));
      }
    }
  }
}

TEST_P(CityMap, TheMouseWheelZooms) {
  play();
  const auto turn = [this](int notches) {
    const float before = map()->getMainMap()->getScale();
    SDL_Event wheel{};
    wheel.type = SDL_MOUSEWHEEL;
    wheel.wheel.y = notches;
    wheel.wheel.mouseX = 480;
    wheel.wheel.mouseY = 320;
    SDL_PushEvent(&wheel);
    run(0.3f);
    return map()->getMainMap()->getScale() / before;
  };
  EXPECT_GT(turn(1), 1.1f);
  EXPECT_LT(turn(-1), 0.9f);
}

TEST_P(CityMap, ABuildingIsMovedOnceOrNotAtAll) {
  play({{"buildings", fullCity(1, 1)}});
  const Ref<Moves> moves = new Moves();
  SocketModule::SharedIntance()->addManager(moves);
  const Tile home = building(kHeadquarters)->tile;
  const auto select = [&] {
    tap(at({13, 13}));
    ASSERT_EQ(map()->touch().getSelected(), building(kHeadquarters));
    EXPECT_TRUE(showing("信息", 1));
  };

  // Another finger, a lost one, a drop on other buildings: it stays.
  select();
  touch(at({13, 13}));
  moveTo(at({16, 10}));
  touch({150, 120}, 1);
  EXPECT_FALSE(map()->touch().getSelected());
  moveTo(at({17, 9}));
  letGo();
  letGo(1);
  select();
  touch(at({13, 13}));
  moveTo(at({16, 10}));
  touch(at({13, 14}), 1);
  letGo(1);
  letGo();
  select();
  touch(at({13, 13}));
  moveTo(at({16, 10}));
  application::enterBackground();
  application::enterForeground();
  select();
  touch(at({13, 13}));
  moveTo(at({10, 10}));
  run(0.1f);
  picture("building_on_another");
  letGo();
  run(1);
  EXPECT_EQ(building(kHeadquarters)->tile, home);
  EXPECT_EQ(moves->count, 0);
  EXPECT_FALSE(map()->getOgeLayer()->isFree(building(kHeadquarters)->info, home))
      << "its ground is taken again";

  // Free ground
  select();
  touch(at({13, 13}));
  moveTo(at({13, 14}));
  letGo();
  EXPECT_TRUE(waitFor([&] { return moves->count > 0; }));
  run(1);
  EXPECT_EQ(moves->count, 1);
  EXPECT_EQ(known(kHeadquarters), (Tile{home.x, home.y + 1}));
}

TEST_P(CityMap, ANewBuildingFindsItsPlace) {
  play();
  map()->createTempBuilding(BuildingType::Warehouse, 0);
  run(1);
  const MapBuilding* warehouse = building(TMXObjectGroupExtend::kNewBuilding);
  ASSERT_TRUE(warehouse);
  const auto dragTo = [&](Tile tile) {
    touch(at(warehouse->tile));
    moveTo(at(tile));
    letGo();
    run(0.5f);
  };
  auto* confirm = map()->placement().getConfirmButton();
  EXPECT_TRUE(confirm->isEnabled()) << "it begins on free ground";

  dragTo({13, 11});
  EXPECT_FALSE(confirm->isEnabled());
  EXPECT_EQ(warehouse->spriteBg->getColor(), colors::red);
  picture("new_building_on_the_castle");
  tap(confirm);
  run(1);
  EXPECT_TRUE(map()->getIsBuildingTempExist());

  dragTo({17, 9});
  touch(at({17, 17}));
  touch(at({17, 9}), 1);
  letGo();
  letGo(1);
  EXPECT_FALSE(showing("仓库")) << "who zooms selects nothing";
  EXPECT_TRUE(confirm->isEnabled());
  picture("new_building_on_free_ground");
  tap(confirm);
  ASSERT_TRUE(waitFor([] { return !map()->getIsBuildingTempExist(); }));
  run(1);
  const int serial = map()->getOgeLayer()->getObjects().back().serial;
  EXPECT_EQ(building(serial)->tile, (Tile{17, 9}));
  EXPECT_EQ(building(serial)->info.image, 0) << "a building site";
  EXPECT_TRUE(showing("加速")) << "its menu is open";
  picture("building_site");

  skip(3600);
  EXPECT_TRUE(waitFor([&] { return building(serial)->level == 1; }));
  EXPECT_EQ(building(serial)->info.image, 1);
  run(1);
  picture("warehouse_done");
}

TEST_P(CityMap, ANewBuildingThatCantBeBuiltGoesAgain) {
  // No gold: the server refuses.
  play({{"city", {{"5001", 0}, {"5002", 0}}}});
  map()->createTempBuilding(BuildingType::Warehouse, 0);
  run(1);
  tap(map()->placement().getConfirmButton());
  see("建筑新建筑失败");
  EXPECT_FALSE(map()->getIsBuildingTempExist());
  run(0.5f);
  tap(showing("确认"));

  // The only place of the queue is taken: the player may go on or give up.
  const json works = json::array({{{"serial", kHeadquarters}, {"begin", time(nullptr)}, {"seconds", 900}}});
  order("world", json{{"players", nullptr}}.dump());
  restart();
  play({{"works", works}});
  map()->createTempBuilding(BuildingType::Warehouse, 0);
  run(1);
  tap(map()->placement().getConfirmButton());
  see("建筑队列已满");
  run(0.5f);
  tap(showing("取消"));
  run(0.5f);
  ASSERT_TRUE(map()->getIsBuildingTempExist());
  tap(map()->placement().getCancelButton());
  EXPECT_FALSE(map()->getIsBuildingTempExist());
  EXPECT_EQ(map()->getOgeLayer()->getObjects().size(), 2);
}

TEST_P(CityMap, AMineFillsAndIsEmptied) {
  play({{"buildings", fullCity(1, 1)}, {"city", {{"5002", 1000}}}});
  constexpr int kMine = 7;
  auto* city = playerData<PlayerSceneData>();
  EXPECT_FALSE(map()->collecting().getButton(kMine)->isVisible());
  skip(3600 + 65 - int(gameTime().time() % 60));  // no minute ends while the player collects
  EXPECT_TRUE(waitFor([&] { return map()->collecting().getButton(kMine)->isVisible(); }));
  run(1);
  picture("mines_are_full");

  const double gold = city->GetModuleProperty(Property::Gold);
  tap(at(building(kMine)->tile));
  run(0.4f);
  picture("coins_fly");
  EXPECT_GT(city->GetModuleProperty(Property::Gold), gold);
  EXPECT_FALSE(map()->touch().getSelected()) << "the tap collects and selects nothing";
  EXPECT_FALSE(map()->collecting().getButton(kMine)->isVisible());

  tap(at(building(kMine)->tile));
  EXPECT_EQ(map()->touch().getSelected(), building(kMine));

  // Of the other mines' gold a restart loses nothing.
  const auto stored = [&] { return playerData<PlayerSceneData>()->getAllBuildGrow()[kMine + 3].stored; };
  const double held = city->GetModuleProperty(Property::Gold);
  const float inTheNext = stored();
  restart();
  enterCity();
  showAll();
  EXPECT_NEAR(playerData<PlayerSceneData>()->GetModuleProperty(Property::Gold), held, 0.1);
  EXPECT_NEAR(stored(), inTheNext, 10) << "a minute may have passed";

  // The warehouse is full.
  const auto sign = [] {
    return dynamic_cast<Sprite*>(map()->collecting().getButton(kMine + 3)->getNormalImage())
        ->getDisplayFrame();
  };
  const SpriteFrame* before = sign();
  playerData<PlayerSceneData>()->SetModuleProperty(OperateSet, Property::Gold, 1e9);
  run(0.6f);
  EXPECT_NE(sign(), before);
  picture("warehouse_is_full");
}

TEST_P(CityMap, AfterALostConnectionEveryBuildingCanBeTapped) {
  play({{"buildings", fullCity(1, 1)}});
  const auto lose = [&] {
    const Weak<ObliqueMap> old = map();
    NetCenter::sharedNetCenter()->close();
    ASSERT_TRUE(waitFor([&] { return !old && map(); }, 30)) << "the city is loaded anew";
    showAll();
    letGo();
    for (const MapBuilding& it : map()->getOgeLayer()->getObjects()) {
      map()->removeBtnList();  // it lies over some of them
      tap(at(it.tile));
      EXPECT_EQ(map()->touch().getSelected(), &it) << it.serial;
    }
  };
  tap(at({13, 13}));
  touch(at({13, 13}));
  moveTo(at({15, 11}));
  lose();
  map()->createTempBuilding(BuildingType::Warehouse, 0);
  touch(at(building(TMXObjectGroupExtend::kNewBuilding)->tile));
  lose();

  map()->createTempBuilding(BuildingType::Warehouse, 0);
  run(1);
  order("misbehave?silent=1");
  tap(map()->placement().getConfirmButton());
  order("misbehave");
  lose();
}

/// Who asked again would pay twice.
TEST_P(CityMap, WhatBecameOfAnUnansweredRequestShowsAfterAReconnection) {
  play();
  map()->createTempBuilding(BuildingType::Warehouse, 0);
  run(1);
  order("misbehave?silent=1");
  const Weak<ObliqueMap> old = map();
  tap(map()->placement().getConfirmButton());
  run(31);
  order("misbehave");
  ASSERT_TRUE(waitFor([&] { return !old && map(); }, 30));
  EXPECT_TRUE(building(2)) << "the server had heard it";
}
