#include <nlohmann/json.hpp>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/Rules/BattleInfo.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/FriendModule/FriendInfoDataManage.h"
#include "GameClass/SubModule/MilitaryModule/PlayMilitaryRelation.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameLayer/LayerModule/BarracksLayer/TroopPicker.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "GameLayer/LayerModule/WorldMapLayer/CollectionListLayer.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldMainLayer.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldMoveLayer.h"
#include "engine/scene/Director.h"
#include "tests/tour/GameTour.h"

using namespace eng;
using nlohmann::json;

namespace {

/// A player past his protection, between two neighbours and far from a third; a fourth is exiled.
class WorldMapPanelTour : public GameTour {
 protected:
  static constexpr int kNear = 1000096, kFar = 1000098, kExile = 1000099;

  void openMap(const json& own = json::object(), const json& ofNear = json::object()) {
    json player = {{"city", {{"5020", 0}, {"5006", 5000}}}, {"effects", json::array()}};
    player.merge_patch(own);
    json world = {{"newPlayer", player}};
    const auto add = [&world](int id, const char* name, json more) {
      json neighbour = {{"name", name},
                        {"icon", 3},
                        {"lord", {{"5301", 9}}},
                        {"city", {{"5020", 0}, {"5010", 7}, {"5011", 900}}}};
      neighbour.merge_patch(more);
      world["players"][std::to_string(id)] = neighbour;
    };
    add(kNear, "晨星骑士团长", ofNear);
    add(kNear + 1, "白狼", {{"city", {{"5020", 1}}}});
    add(kFar, "黑骑士", {{"x", 0}, {"y", 299}});
    add(kExile, "流浪者", {{"x", -1}, {"y", -1}, {"city", {{"5020", 3}}}});
    order("world", world.dump());
    enterCity();
    const PlayerInfo* self = playerData<GamePlayerInfoManage>()->GetOwnInfo();
    x_ = self->cellX;
    y_ = self->cellY;
    const int step = x_ < 150 ? 1 : -1;
    json places;
    for (const int id : {kNear, kNear + 1})
      places["players"][std::to_string(id)] = {{"x", x_ + (id == kNear ? step : -step)}, {"y", y_}};
    order("world", places.dump());
    toMap();
  }
  void toMap() {
    tap(showing("世界", 5));
    ASSERT_TRUE(any<WorldMainLayer>(10));
    run(1);
    waitUntilFree();
    see("玩家信息");
  }
  void confirm(const std::string& message) {
    see(message);
    run(0.5f);
    tap(see("确认"));
    run(0.5f);
  }
  void fillBox(const std::string& name, const std::string& text) {
    tap(named(name));
    for (int i = 0; i < 8; ++i) press(SDLK_BACKSPACE);
    type(text);
  }
  void openFind() {
    tap(Vec2{88, 30});
    ASSERT_TRUE(any<WorldMoveLayer>(5));
    run(0.5f);
  }
  void goHome() {
    tap(Vec2{33, 30});
    ASSERT_TRUE(any<ObliqueMap>(10));
  }
  static std::string cell(int x, int y) { return std::to_string(x) + "," + std::to_string(y); }

  int x_ = 0, y_ = 0;
};

INSTANTIATE_TEST_SUITE_P(Window, WorldMapPanelTour, testing::Values(WindowSize{960, 640}),
                         WindowSize::nameOf);

class WorldMapPanelLook : public WorldMapPanelTour {};
INSTANTIATE_TEST_SUITE_P(Window, WorldMapPanelLook,
                         testing::Values(WindowSize{960, 640}, WindowSize{1024, 768}, WindowSize{1280, 720},
                                         WindowSize{1600, 720}),
                         WindowSize::nameOf);

}  // namespace

TEST_P(WorldMapPanelTour, ANeighbourIsMetOnTheMap) {
  openMap({{"research", {{"5101", 1}}}, {"troops", {{"5101", {{"home", 300}}}}}});
  see(cell(x_, y_));
  EXPECT_FALSE(showing("宣战")) << "his own city";

  tap(see("晨星骑士"));
  see("晨星骑士");  // as short as the panel needs it
  see(std::to_string(kNear));
  see("无");
  see("正常");
  picture("map_neighbour");
  tap(showing("好友"));
  confirm("成功发送好友请求!");
  EXPECT_TRUE(waitFor([] { return playerData<FriendInfoDataManage>()->GetFriendInfo(kNear); }));
  tap(showing("好友"));
  confirm("已经是好友了");
  tap(showing("收藏"));
  confirm("收藏玩家成功。");
  tap(showing("侦察"));
  run(0.5f);
  tap(showing("购买"));
  waitUntilFree();
  run(0.5f);
  picture("map_scout");
  EXPECT_EQ(playerData<StorageDataManage>()->GetGoodCount(24108), 1);
  tap(showing("使用"));
  see("侦察结果已通过邮件发送");
  run(0.5f);
  picture("map_scouted");
  EXPECT_EQ(playerData<StorageDataManage>()->GetGoodCount(24108), 0);
  if (showing("确认")) tap(showing("确认"));
  run(0.5f);
  tap(named("close"));
  run(0.5f);
  tap(showing("宣战"));
  confirm("宣战成功,宣战计时结束后可以攻打该玩家");
  see("已宣战");
  picture("map_war");

  tap(see("白狼"));
  see("新手保护");
  tap(showing("宣战"));
  run(0.5f);
  EXPECT_FALSE(playerData<PlayMilitaryRelation>()->CheckPlayInBeginBattle(kNear + 1));

  goHome();
  skip(180);
  tap(showing("出征", 5));
  run(0.5f);
  waitUntilFree();
  tap(showing("目标"));
  run(0.5f);
  tap(see("已宣战"));
  run(0.5f);
  waitUntilFree();
  tap(beside(see("晨星骑士团长"), "选择"));
  waitUntilFree();
  run(1);
  for (int tens = 5; tens > 0; --tens) tap(any<TroopPicker>()->getPlusButton(0));
  tap(showing("出征"));
  waitUntilFree();
  skip(24 * 3600);
  see("您胜利了!", 10);
}

TEST_P(WorldMapPanelTour, WhoHasLeftTheAllianceIsNoAllyAnyMore) {
  order("world", R"({"alliances": {"3": {"name": "雄狮盟", "president": 1000100, "members": [1000096]}}})");
  openMap();
  tap(see("晨星骑士"));
  see("盟友");
  see("雄狮盟");
  order("world", R"({"alliances": {"3": {"members": [1000097]}}})");
  run(0.5f);
  tap(see("白狼"));
  see("雄狮盟");
  tap(see("晨星骑士"));
  see("正常");
  see("无");
  tap(showing("宣战"));
  confirm("宣战成功");
}

TEST_P(WorldMapPanelTour, WhatANeighbourDoesMeanwhileShowsWhenHeIsTapped) {
  openMap();
  const int own = GeneralDataManage::sharedInstance()->GetPlayID();
  order("world",
        json{{"players",
              {{std::to_string(own), {{"wars", {{"challengers", {kNear}}}}}},
               {std::to_string(kNear), {{"wars", {{"declared", {{std::to_string(own), time(nullptr)}}}}}}}}}}
            .dump());
  tap(see("晨星骑士"));
  see("战斗");

  const PlayerInfo before = *playerData<GamePlayerInfoManage>()->GetPlayInfo(kNear);
  order("world", json{{"players", {{std::to_string(kNear), {{"y", before.cellY + 1}}}}}}.dump());
  tap(see("晨星骑士团长"));
  see("迁城");  // nobody lives there any more
  run(0.5f);
  picture("map_moved");
  tap(see("晨星骑士团长"));
  see(cell(before.cellX, before.cellY + 1));
}

TEST_P(WorldMapPanelTour, AnExileFindsANewPlaceOnTheMap) {
  openMap({{"city", {{"5265", 1}}}});
  order("world", R"({"players": {")" + std::to_string(kNear) + R"(": {"research": {"5101": 1}, )" +
                     attack(BattleDestroy, 60, 400) + "}}}");
  skip(60);
  const auto cancel = [this] {
    see("您的城池已被攻破，是否迁城？", 10);
    run(0.5f);
    tap(see("取消"));
    run(0.5f);
  };
  cancel();
  picture("map_exile_report");
  if (Node* close = named("close")) tap(close);
  run(1);
  see("迁城");
  picture("map_exile");
  goHome();
  cancel();
  tap(showing("世界", 5));
  see("随机迁城成功", 10);
  run(0.5f);
  tap(see("确认"));
  run(1);
  picture("map_new_place");
  const PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo();
  see(cell(own->cellX, own->cellY));
  see("正常");
}

TEST_P(WorldMapPanelTour, FindLeadsToCellsAndPlayers) {
  openMap();
  openFind();
  picture("map_find");
  const auto jump = [this](const std::string& x, const std::string& y) {
    fillBox("X", x);
    fillBox("Y", y);
    tap(showing("跳转"));
  };
  const auto search = [this](const std::string& id) {
    fillBox("ID", id);
    tap(showing("搜索"));
    waitUntilFree();
  };
  const auto shows = [](int x, int y, int player) {
    const auto* panel = WorldMapRightLayer::getInstance();
    return panel->GetCellx() == x && panel->GetCelly() == y && panel->getPlayerID() == player;
  };
  tap(showing("跳转"));
  confirm("输入坐标不能为空");
  jump("300", "5");
  confirm("输入坐标不能大于299");
  jump("-1", "5");
  confirm("输入坐标不能小于零");
  jump("12a", "5");
  confirm("输入坐标必须为数字");
  jump("0", "0");
  EXPECT_TRUE(shows(0, 0, 0));
  jump("299", "299");
  EXPECT_TRUE(shows(299, 299, 0));
  jump("0", "299");
  EXPECT_TRUE(waitFor([&] { return shows(0, 299, kFar); }));

  search("999999");
  confirm("输入ID必须介于1000000和9999999之间");
  search(std::to_string(kNear));
  EXPECT_TRUE(waitFor([&] { return shows(x_ + (x_ < 150 ? 1 : -1), y_, kNear); }));
  search(std::to_string(kFar));
  EXPECT_TRUE(waitFor([&] { return shows(0, 299, kFar); }));
  search(std::to_string(kExile));
  confirm("该玩家处于流放状态");
  search("2000000");
  confirm("输入玩家ID错误或者玩家已经流放");
  EXPECT_TRUE(shows(0, 299, kFar));
}

TEST_P(WorldMapPanelTour, FiftyPlayersAreBookmarked) {
  json bookmarks = {kExile, kFar};
  for (int id = 1000001; bookmarks.size() < 49; ++id) bookmarks.push_back(id);
  openMap({{"wars", {{"bookmarks", bookmarks}}}});
  tap(see("晨星骑士"));
  tap(showing("收藏"));
  confirm("收藏玩家成功。");
  tap(see("白狼"));
  see(std::to_string(kNear + 1));
  tap(showing("收藏"));
  confirm("收藏玩家个数达到上限!");

  openFind();
  tap(showing("收藏"));
  see("上限:   50/50");
  run(0.5f);
  picture("map_bookmarks");
  tap(beside(see(std::to_string(kExile)), "确定"));
  confirm("该玩家处于流放状态");
  tap(beside(see(std::to_string(kFar)), "确定"));
  waitUntilFree();
  EXPECT_EQ(WorldMapRightLayer::getInstance()->getPlayerID(), kFar);
  tap(beside(see(std::to_string(kFar)), "删除"));
  see("确定删除该玩家?");
  playerData<GamePlayerInfoManage>()->SetPlayerCoordinate(kFar, 5, 5);  // he moves under the question
  run(0.5f);
  confirm("确定删除该玩家?");
  see("上限:   49/50");
  EXPECT_FALSE(playerData<PlayMilitaryRelation>()->checkPlayInCollection(kFar));
  any<CollectionListLayer>()->close();
  run(0.5f);
  see("查找");
}

TEST_P(WorldMapPanelLook, Panel) {
  openMap(json::object(), {{"vip", {{"end", 4000000000}, {"points", 3000}}}});
  picture("map_own");
  const Size window = Director::shared()->getWinSize();
  tap(Vec2{window.width / 2, window.height / 2 + 64});
  see("迁城");
  run(0.5f);
  picture("map_empty_cell");
  tap(see("晨星骑士"));
  see("正常");
  run(0.5f);
  picture("map_player");
  const auto* panel = WorldMapRightLayer::getInstance();
  tap(Vec2{50, window.height - 50});  // the little map hides what lies under it
  EXPECT_EQ(panel->getPlayerID(), kNear);
  tap(Vec2{window.width - 162 + 144, window.height / 2 + 145});
  tap(Vec2{109, window.height - 51});
  run(1);
  picture("map_alone");
  EXPECT_FALSE(panel->getIsShow());
  tap(see("白狼"));
  run(1);
  EXPECT_TRUE(panel->getIsShow());
  openFind();
  picture("map_find");
}
