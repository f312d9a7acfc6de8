#include <nlohmann/json.hpp>

#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapControl.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapNetModule.h"
#include "GameLayer/LayerModule/BagLayer/BagLayer.h"
#include "GameLayer/LayerModule/MainCityLayer/MainCityLayer.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldGotoCityBtn.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldMapLayer.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldMapRightLayer.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldRemoveLayer.h"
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
    ASSERT_TRUE(waitFor([] {
      auto* records = playerData<GamePlayerInfoManage>();
      const PlayerInfo* own = records->GetOwnInfo();
      const Vec2 block = WorldMapControl::GridToBlock(own->cellX, own->cellY);
      const int x = int(block.x), y = int(block.y);
      const auto isKnown = [records](int player) { return records->IsKnown(player); };
      return controlModule<WorldMapControl>()->IsBlockRequested(x, y) &&
             std::ranges::all_of(playerData<WorldMapDataManage>()->GetBlockPlayers(x, y), isKnown);
    }));
    run(1);
  }
  PlayerInfo own() {
    const auto find = [] { return playerData<GamePlayerInfoManage>()->GetOwnInfo(); };
    return waitFor(find) ? *find() : PlayerInfo();
  }
  /// By the stone in the bag.
  void openRelocation() {
    BagLayer::create()->open();
    run(0.5f);
    tap(named("24103"));
    tap(showing("使用"));
    see("高级迁城");
    run(0.5f);
  }
  std::string ownId() { return std::to_string(own().playerId); }
  /// Something about the player, as the server's world names it.
  void givePlayer(const std::string& what) {
    order("world", R"({"players": {")" + ownId() + "\": {" + what + "}}}");
  }
  json serverPlayer() { return json::parse(order("world"))["players"][ownId()]; }
  void goHome() {
    tap(any<WorldGotoCityBtn>()->getChildren().front()->getChildren().front());
    ASSERT_TRUE(any<MainCityLayer>(10));
    waitUntilFree();
  }
  /// Into the boxes of the relocation dialog.
  void enter(const char* x, const char* y) {
    dynamic_cast<EditBox*>(named("X"))->setText(x);
    dynamic_cast<EditBox*>(named("Y"))->setText(y);
  }
};

class WorldMapLook : public WorldMapTour {
 protected:
  WorldMapLook() { inhabited_ = true; }
};

INSTANTIATE_TEST_SUITE_P(Window, WorldMapTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);
INSTANTIATE_TEST_SUITE_P(Window, WorldMapLook,
                         testing::Values(WindowSize{960, 640}, WindowSize{1024, 768}, WindowSize{1280, 720},
                                         WindowSize{1600, 720}),
                         WindowSize::nameOf);

TEST_P(WorldMapLook, WorldMap) {
  enterCity();
  openMap();
  see(own().nickname);
  picture("world_map");
  controlModule<WorldMapControl>()->TransCameraToPlayer(150, 150);
  run(1);
  picture("world_map_middle");
  controlModule<WorldMapControl>()->TransCameraToPlayer(299, 0);
  run(1);
  picture("world_map_corner");
}

TEST_P(WorldMapTour, AMoveIsRefusedInOrderAndPaidWhenItIsDone) {
  order(
      "world",
      R"({"newPlayer": {"goods": {"24103": 1}}, "players": {"1000099": {"name": "邻居", "x": 20, "y": 31}}})");
  enterCity();
  const auto stones = [] { return playerData<StorageDataManage>()->GetGoodCount(24103); };
  const auto isAt = [this](int x, int y) { return own().cellX == x && own().cellY == y; };
  const PlayerInfo before = own();
  openRelocation();
  picture("relocation");
  const struct {
    const char *x, *y, *answer;
  } refused[] = {
      {"", "5", "输入坐标不能为空"},       {"-5", "400", "输入坐标不能小于零"},
      {"300", "0", "输入坐标不能大于299"}, {"12a", "3", "输入坐标必须为数字"},
      {"20", "31", "高级迁城失败"},
  };
  for (const auto& [x, y, answer] : refused) {
    enter(x, y);
    tap(showing("迁城"));
    see(answer);
    run(0.5f);
    tap(see("确认"));
    run(0.5f);
    EXPECT_EQ(stones(), 1);
    EXPECT_TRUE(isAt(before.cellX, before.cellY));
  }
  tap(showing("刷新"));
  waitUntilFree();
  EXPECT_NE(any<WorldRemoveLayer>(), nullptr);
  enter("20", "30");
  tap(showing("迁城"));
  see("高级迁城成功，当前的坐标是20,30");
  EXPECT_EQ(stones(), 0);
  run(0.5f);
  tap(see("确认"));
  run(0.5f);
  tap(showing("迁城"));
  see("背包并无高级传送石");

  restart();
  enterCity();
  EXPECT_TRUE(isAt(20, 30));
  EXPECT_EQ(stones(), 0);
  openMap();
  see("邻居");
  picture("new_neighbour");
}

TEST_P(WorldMapTour, WhoHasMovedIsShownOnce) {
  order("world", R"({"players": {"1000099": {"name": "邻居", "x": 150, "y": 150}}})");
  enterCity();
  openMap();
  controlModule<WorldMapControl>()->TransCameraToPlayer(150, 150);
  see("邻居");
  order("world", R"({"players": {"1000099": {"x": 149, "y": 149}}})");
  goHome();
  openMap();
  controlModule<WorldMapControl>()->TransCameraToPlayer(150, 150);
  Node* name = see("邻居");
  run(1);
  EXPECT_EQ(controlModule<WorldMapControl>()->GetGridPlayerID(149, 149), 1000099);
  EXPECT_NE(controlModule<WorldMapControl>()->GetGridPlayerID(150, 150), 1000099);
  tap(name);
  run(1);
  EXPECT_EQ(WorldMapRightLayer::getInstance()->GetCellx(), 149);
}

TEST_P(WorldMapTour, AnExileGetsANewPlaceOnTheMap) {
  enterCity();
  openMap();
  givePlayer(R"("x": -1, "y": -1, "city": {"5020": 3})");
  goHome();
  see("您的城池已被攻破，是否迁城？");
  run(0.5f);
  tap(see("取消"));
  run(0.5f);
  EXPECT_EQ(own().cellX, -1);
  openMap();
  see("随机迁城成功");
  EXPECT_GE(own().cellX, 0);
  EXPECT_EQ(serverPlayer()["x"], own().cellX);
  run(0.5f);
  tap(see("确认"));
  run(0.5f);
  see(own().nickname);
}

TEST_P(WorldMapTour, AnExileStaysWhereHeHasSettledWithAStone) {
  enterCity();
  givePlayer(R"("x": -1, "y": -1, "city": {"5020": 3}, "goods": {"24102": 2, "24103": 2})");
  restart();
  enterCity();
  see("您的城池已被攻破，是否迁城？");
  run(0.5f);
  tap(see("取消"));
  run(0.5f);
  openRelocation();
  enter("50", "60");
  tap(showing("迁城"));
  see("高级迁城成功，当前的坐标是50,60");
  run(0.5f);
  tap(see("确认"));
  run(0.5f);
  while (Node* close = named("close")) {
    tap(close);
    run(0.5f);
  }
  openMap();
  const json player = serverPlayer();
  EXPECT_EQ(player["x"], 50);
  EXPECT_EQ(player["goods"]["24102"], 2);
  EXPECT_EQ(player["goods"]["24103"], 1);
}

TEST_P(WorldMapTour, ALostConnectionLeadsHomeAndCostsNothing) {
  order("world", R"({"newPlayer": {"goods": {"24102": 1}}})");
  enterCity();
  openMap();
  const PlayerInfo before = own();
  order("misbehave?cut=0&times=1");
  netModule<WorldMapNetModule>()->CTS_ReqRandomSetPlayerPos();
  ASSERT_TRUE(any<MainCityLayer>(30)) << "after the reconnection";
  waitUntilFree();
  const json player = serverPlayer();
  EXPECT_EQ(player["x"], own().cellX);
  const int items = playerData<StorageDataManage>()->GetGoodCount(24102);
  EXPECT_EQ(items, player["goods"].value("24102", 0));
  EXPECT_EQ(items == 1, own().cellX == before.cellX && own().cellY == before.cellY);

  openMap();
  order("misbehave?cut=9&times=1");
  tap(any<WorldGotoCityBtn>()->getChildren().front()->getChildren().front());
  ASSERT_TRUE(any<MainCityLayer>(30));
}
