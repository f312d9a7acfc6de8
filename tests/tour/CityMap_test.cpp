#include <nlohmann/json.hpp>

#include "GameClass/DefineModule/BuildingType.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "tests/tour/GameTour.h"

using namespace eng;
using nlohmann::json;

namespace {

/// All buildings that a player may have, around the headquarters, with these levels.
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
  add(BuildingType::GuardTower, 21, 21, level);
  add(BuildingType::Blacksmith, 8, 17, level);
  constexpr int kTypes[] = {BuildingType::GoldMine, BuildingType::Barracks, BuildingType::MagickaValve};
  constexpr int kRows[] = {4, 8, 12, 17, 21};
  int count = 0;
  for (const int y : kRows) {
    for (const int x : kRows) {
      const bool taken = std::ranges::any_of(buildings, [&](const json& it) {
        const int size = it["type"] == BuildingType::Headquarters || it["type"] == BuildingType::Warehouse ||
                                 it["type"] == BuildingType::Academy
                             ? 4
                             : 3;
        const int left = it["x"], top = it["y"];
        return x < left + size && left < x + 3 && y < top + size && top < y + 3;
      });
      if (!taken && count < 18) add(kTypes[count++ % 3], x, y, level);
    }
  }
  return buildings;
}

}  // namespace

class CityMapTour : public GameTour {};
INSTANTIATE_TEST_SUITE_P(Window, CityMapTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);

TEST_P(CityMapTour, Looks) {
  const json newPlayer = {{"buildings", fullCity(4, 8)}};
  order("world", json{{"newPlayer", newPlayer}}.dump());
  enterCity();
  auto* city = any<ObliqueMap>();
  ASSERT_TRUE(city);
  city->getMainMap()->setScale(0.1f);
  run(0.1f);
  picture("city_far");
  city->getMainMap()->setScale(9);
  run(0.1f);
  picture("city_near");
  city->getMainMap()->setScale(1);
  run(0.1f);
  picture("city");
}
