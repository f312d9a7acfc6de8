#include "GameLayer/LayerModule/BarracksLayer/CityWallGarrisonLayer.h"
#include "GameLayer/LayerModule/BarracksLayer/MakeSoldiersLayer.h"
#include "GameLayer/LayerModule/DetailsLayer/MakeSoldiersDetailsLayer.h"
#include "GameLayer/LayerModule/TechnicLayer/TechnicLayer.h"
#include "tests/tour/GameTour.h"

using namespace eng;

// A barracks, a guard tower and an academy of level 5; three classes are researched, one of them to the top.
static const std::string kWorld = R"({"newPlayer": {
  "city": {"5251": 60, "5202": 900, "5115": 700},
  "buildings": [{"serial": 1, "type": 1001, "x": 12, "y": 12, "level": 5},
                {"serial": 2, "type": 1002, "x": 4, "y": 24, "level": 1},
                {"serial": 3, "type": 1004, "x": 8, "y": 8, "level": 5},
                {"serial": 4, "type": 1007, "x": 16, "y": 8, "level": 5},
                {"serial": 5, "type": 1008, "x": 8, "y": 16, "level": 2}],
  "research": {"5101": 3, "5102": 10, "5104": 1},
  "troops": {"5101": {"home": 120, "wall": 40}, "5102": {"home": 30}}}})";

TEST_P(GameLook, Barracks) {
  order("world", kWorld);
  enterCity();
  auto* barracks = MakeSoldiersLayer::createWithBuilding(3);
  barracks->open();
  run(1);
  picture("barracks");
  barracks->close();
  MakeSoldiersDetailsLayer::createWithSoldier(5102, false)->open();
  run(1);
  picture("soldier_top");
  tap(named("close"));
  run(1);
  auto* academy = TechnicLayer::createWithBuilding(4);
  academy->open();
  run(1);
  picture("academy");
  MakeSoldiersDetailsLayer::createWithSoldier(5103, true)->open();
  run(1);
  picture("soldier_research");
  tap(named("close"));
  run(1);
  academy->close();
  CityWallGarrisonLayer::createWithBuilding(5)->open();
  run(1);
  picture("garrison");
  tap(showing("确定"));
  see("城防驻军未改变");
}
