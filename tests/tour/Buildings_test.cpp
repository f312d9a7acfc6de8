#include "GameClass/DefineModule/TDataType.h"
#include "engine/base/NotificationCenter.h"
#include "tests/tour/GameTour.h"

using namespace eng;

// Gold for one step of a mine; the academy's next level needs a better headquarters.
static const std::string kWorld = R"({"newPlayer": {
  "city": {"5001": 500, "5002": 20000},
  "buildings": [{"serial": 1, "type": 1001, "x": 12, "y": 12, "level": 4},
                {"serial": 2, "type": 1002, "x": 4, "y": 24, "level": 9},
                {"serial": 3, "type": 1006, "x": 8, "y": 8, "level": 3},
                {"serial": 4, "type": 1007, "x": 16, "y": 8, "level": 4}]}})";

/// What a tap on the building brings.
static void showMenu(int serial) {
  NotificationCenter::shared()->post("CREATE_BTN_LIST", TDataType<int>::create(serial));
}

TEST_P(GameLook, BuildingWindows) {
  order("world", kWorld);
  enterCity();
  run(0.5f);
  for (const auto& [serial, name] : {std::pair{2, "wall"}, {3, "mine"}, {4, "academy"}}) {
    showMenu(serial);
    run(0.5f);
    tap(see("信息"));
    run(0.5f);
    picture(std::string("details_") + name);
    tap(named("close"));
    run(0.5f);
    tap(see("升级"));  // the menu is back
    run(0.5f);
    picture(std::string("upgrade_") + name);
    tap(named("close"));
    run(0.5f);
  }
}
