#include <nlohmann/json.hpp>

#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapControl.h"
#include "GameLayer/LayerModule/MainCityLayer/MainCityLayer.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldMapLayer.h"
#include "engine/scene/Director.h"
#include "engine/ui/MenuItem.h"
#include "tests/tour/GameTour.h"

using namespace eng;
using nlohmann::json;

/// On the world map, or on the way there.
class WorldMapTour : public GameTour {
 protected:
  void openMap() {
    Node* button = tagged<MenuItem>(10, 5);
    tap(button);
    ASSERT_TRUE(any<WorldMapLayer>(5));
    ASSERT_TRUE(waitFor([] { return controlModule<WorldMapControl>()->IsBlockRequested(14, 14); }));
    run(1);
  }
  static PlayerInfo own() { return *playerData<GamePlayerInfoManage>()->GetOwnInfo(); }
  static std::string ownId() { return std::to_string(own().playerId); }
  /// Something about the player, as the server's world names it.
  void givePlayer(const std::string& what) {
    order("world", R"({"players": {")" + ownId() + "\": {" + what + "}}}");
  }
  json serverPlayer() { return json::parse(order("world"))["players"][ownId()]; }
  /// The middle of a cell that is so many cells right of and below the window's middle, where a city is.
  static Vec2 cell(int right, int down) {
    const Size window = Director::shared()->getWinSize();
    return {window.width / 2 + 64 * right, window.height / 2 - 64 * down};
  }
};

class WorldMapLook : public WorldMapTour {};

INSTANTIATE_TEST_SUITE_P(Window, WorldMapTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);
INSTANTIATE_TEST_SUITE_P(Window, WorldMapLook,
                         testing::Values(WindowSize{960, 640}, WindowSize{1024, 768}, WindowSize{1280, 720},
                                         WindowSize{1600, 720}),
                         WindowSize::nameOf);

TEST_P(WorldMapLook, WorldMap) {
  enterCity();
  givePlayer(R"("x": 145, "y": 145)");
  restart();
  enterCity();
  openMap();
  see(own().nickname);
  picture("world_map");
  controlModule<WorldMapControl>()->TransCameraToPlayer(299, 0);
  run(1);
  picture("world_map_corner");
}
