#include <nlohmann/json.hpp>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/Rules/CityRules.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/MailModule/PlayerMailData.h"
#include "GameClass/SubModule/MilitaryModule/BattleDataManage.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameLayer/LayerModule/BagLayer/BagLayer.h"
#include "GameLayer/LayerModule/BagLayer/ItemShowLayer.h"
#include "GameLayer/LayerModule/BarracksLayer/TroopPicker.h"
#include "GameLayer/LayerModule/BattleReportLayer/BattleReportLayer.h"
#include "GameLayer/LayerModule/EquipShowLayer/EquipShowLayer.h"
#include "GameLayer/LayerModule/ExpeditionLayer/ExpeditionLayer.h"
#include "GameLayer/LayerModule/MainCityLayer/MainCityLayer.h"
#include "tests/support/BuildFolder.h"
#include "tests/tour/GameTour.h"

using namespace eng;
using nlohmann::json;

// The first class is researched and has 300 soldiers, and the store has room for booty.
static const std::string kWorld = R"({"newPlayer": {"city": {"5001": 1000, "5002": 1000},
  "lord": {"5301": 5}, "research": {"5101": 1}, "troops": {"5101": {"home": 300}}}})";

/// The windows of marches and battles.
class ExpeditionTour : public GameTour {
 protected:
  void openExpedition() {
    tap(showing("出征", 5));
    run(0.5f);
    waitUntilFree();
  }
  /// From the open expedition window.
  void march(const std::string& monster, int tens) {
    tap(showing("目标"));
    run(0.5f);
    tap(beside(see(monster), "选择"));
    run(0.5f);
    see(monster);
    for (; tens > 0; --tens) tap(any<TroopPicker>()->getPlusButton(0));
    picture("army");
    tap(showing("出征"));
    waitUntilFree();
  }
  /// To the new player, who isn't protected; he arrives after a minute.
  void sendEnemy(int type) {
    order("world", R"({"players": {"1000099": {"name": "老仇人", "lord": {"5301": 7}, "city": {"5020": 0},
                                               "research": {"5101": 1}, )" +
                       attack(type, 60, 400) + "}}}");
  }
  static int soldiers() { return playerData<MilitaryAffairsManager>()->GetArmsCountByType(ArmsAtHome); }
  static double gold() { return playerData<PlayerSceneData>()->GetModuleProperty(Property::Gold); }
};

class AmongOpponents : public ExpeditionTour {
 protected:
  AmongOpponents() { inhabited_ = true; }
};

INSTANTIATE_TEST_SUITE_P(Window, ExpeditionTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);
INSTANTIATE_TEST_SUITE_P(Window, AmongOpponents, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);

TEST_P(ExpeditionTour, AnArmyBeatsGoblinsAndComesHomeAfterARestart) {
  order("world", kWorld);
  enterCity();
  openExpedition();
  tap(showing("出征"));  // the button; there is no target yet
  see("请选择出征目标。");
  run(0.5f);
  tap(see("确认"));
  run(0.5f);
  march("哥布林斥候", 20);
  EXPECT_EQ(soldiers(), 100);
  tap(see("已出征"));
  see("前往");
  picture("marches");

  const double before = gold();
  skip(200);
  see("您胜利了!", 10);
  run(1);
  const int gained = int(gold() - before);
  EXPECT_GT(gained, 0);
  see("x" + std::to_string(gained));
  restart();
  enterCity();
  openExpedition();
  tap(see("已出征"));
  see("哥布林斥候");
  see("返回");
  skip(200);
  EXPECT_TRUE(waitFor([] { return soldiers() > 250; }));
}

// The new player remembers an enemy, and neither is protected.
static const std::string kWarWorld = R"({
  "newPlayer": {"research": {"5101": 1}, "troops": {"5101": {"home": 200}}, "effects": [],
                "city": {"5020": 0}, "wars": {"enemies": {"1000099": 1}}},
  "players": {"1000099": {"name": "老仇人", "x": 20, "y": 30, "lord": {"5301": 7}, "city": {"5020": 0, "5001": 9000, "5002": 9000},
                          "troops": {"5101": {"home": 10}}}}})";

TEST_P(ExpeditionTour, AnEnemyIsChallengedAndPlundered) {
  order("world", kWarWorld);
  enterCity();
  openExpedition();
  tap(showing("目标"));
  run(0.5f);
  tap(see("仇人"));
  see("老仇人", 5);
  waitUntilFree();
  see("20,30");
  see("未宣战");
  picture("enemies");
  tap(showing("宣战"));
  see("宣战成功,宣战计时结束后可以攻打该玩家", 5);
  run(0.5f);
  tap(see("确认"));
  run(0.5f);
  see("已宣战");
  skip(200);
  see("交战", 5);
  tap(showing("选择"));
  waitUntilFree();
  run(1);
  see("老仇人");
  tap(see("交战中"));
  see("战斗");
  waitUntilFree();
  picture("battles");
  tap(showing("选择"));
  run(1);
  see("老仇人");
  for (int tens = 5; tens > 0; --tens) tap(any<TroopPicker>()->getPlusButton(0));
  tap(showing("出征"));
  waitUntilFree();
  EXPECT_EQ(soldiers(), 150);
  restart();
  enterCity();
  openExpedition();
  tap(see("已出征"));
  see("老仇人", 5);
  skip(24 * 3600);
  see("您胜利了!", 10);
}

TEST_P(ExpeditionTour, AnEnemyWhoHasSettledAgainIsChallenged) {
  order("world", kWarWorld);
  order("world", R"({"players": {"1000099": {"x": -1, "y": -1, "city": {"5020": 3}}}})");
  enterCity();
  openExpedition();
  const auto challenge = [this](const char* place, const char* answer) {
    tap(showing("目标"));
    run(0.5f);
    tap(see("仇人"));
    see(place);
    waitUntilFree();
    tap(showing("宣战"));
    see(answer);
    run(0.5f);
    tap(see("确认"));
    run(0.5f);
    tap(named("close"));
    run(0.5f);
  };
  challenge("-1,-1", "该玩家已被流放");
  order("world", R"({"players": {"1000099": {"x": 20, "y": 30, "city": {"5020": 0}}}})");
  challenge("20,30", "宣战成功");
}

TEST_P(ExpeditionTour, WhoComesBackFindsWhatAnAttackHasTaken) {
  order("world", R"({"newPlayer": {"effects": [], "city": {"5020": 0, "5108": 20, "5107": 20, "5002": 15000},
    "buildings": [{"serial": 1, "type": 1001, "x": 12, "y": 12, "level": 1},
                  {"serial": 2, "type": 1002, "x": 4, "y": 24, "level": 1},
                  {"serial": 3, "type": 1008, "x": 8, "y": 16, "level": 1}],
    "research": {"5101": 1}, "troops": {"5101": {"home": 200, "wall": 100}}},
    "players": {"1000099": {"name": "老仇人"}}})");
  enterCity();
  const int id = GeneralDataManage::sharedInstance()->GetPlayID();
  ASSERT_EQ(id, 1000100);
  sendEnemy(BattlePlunder);
  restart();
  skip(70);
  enterCity();
  const json player = json::parse(order("world"))["players"][std::to_string(id)];
  const auto* city = playerData<PlayerSceneData>();
  EXPECT_EQ(soldiers(), 100) << "those on the wall have fallen";
  EXPECT_EQ(player["troops"]["5101"]["home"], 100);
  EXPECT_EQ(player["troops"]["5101"]["wall"],
            playerData<MilitaryAffairsManager>()->GetArmsCountByType(ArmsOnWall));
  EXPECT_LT(gold(), 15000);
  for (const int value : {Property::Gold, Property::Magicka, Property::Traps, Property::WallDefences,
                          Property::WallEndurance, Property::DamagedGlory})
    EXPECT_NEAR(city->GetModuleProperty(value), player["city"].value(std::to_string(value), 0.0), 20)
        << value;
  const int mails = int(player["mails"].size());
  EXPECT_EQ(mails, 3) << "the greeting, the gift and the battle";
  EXPECT_TRUE(waitFor([=] { return playerData<PlayerMailData>()->GetNewMailSize() == mails; }));
}

TEST_P(ExpeditionTour, WhoHasFallenIsNoLongerChosen) {
  order("world", R"({"newPlayer": {"effects": [], "city": {"5020": 0}, "research": {"5101": 1},
                                   "troops": {"5101": {"home": 50, "wall": 30}}},
                     "players": {"1000099": {"name": "老仇人"}}})");
  enterCity();
  openExpedition();
  for (int tens = 5; tens > 0; --tens) tap(any<TroopPicker>()->getPlusButton(0));
  see("50/50");
  sendEnemy(BattlePlunder);
  skip(70);
  see("您失败了!", 10);
  run(1);
  tap(named("close"));
  run(1);
  see("20/20");
}

TEST_P(ExpeditionTour, WhoLosesHisCityGetsANewPlace) {
  order("world", R"({"newPlayer": {"effects": [], "city": {"5020": 0, "5265": 1}},
                     "players": {"1000099": {"name": "老仇人"}}})");
  enterCity();
  sendEnemy(BattleDestroy);
  skip(60);
  see("您的城池已被攻破，是否迁城？", 10);
  run(1);
  picture("city_lost");
  tap(see("确认"));
  see("随机迁城成功", 5);
  const auto* city = playerData<PlayerSceneData>();
  EXPECT_TRUE(waitFor([&] { return city->GetModuleProperty(Property::CityState) == 0; }));
  run(0.5f);
  tap(see("确认"));
  see("您失败了!", 5);
  picture("city_lost_report");
}

TEST_P(ExpeditionTour, AnExileIsAskedAgainAfterEachLogin) {
  enterCity();
  const std::string id = std::to_string(GeneralDataManage::sharedInstance()->GetPlayID());
  order("world",
        R"({"players": {")" + id + R"(": {"x": -1, "y": -1, "city": {"5020": 3}, "goods": {"24102": 2}}}})");
  for (const char* answer : {"取消", "确认"}) {
    restart();
    enterCity();
    see("您的城池已被攻破，是否迁城？");
    run(0.5f);
    tap(see(answer));
  }
  see("随机迁城成功", 5);
  run(0.5f);
  tap(see("确认"));

  BagLayer::create()->open();  // he doesn't like the place
  run(0.5f);
  tap(named("24102"));
  tap(showing("使用"));
  see("随机迁城成功", 5);
  EXPECT_EQ(playerData<StorageDataManage>()->GetGoodCount(24102), 0);
  const json player = json::parse(order("world"))["players"][id];
  EXPECT_EQ(player["goods"].value("24102", 0), 0);
  EXPECT_EQ(player["x"], playerData<GamePlayerInfoManage>()->GetOwnInfo()->cellX);
}

// As the game is shipped; but the new player has an army already and isn't protected.
TEST_P(AmongOpponents, WhoStrikesFirstIsTheFirstEnemy) {
  order("world", R"({"newPlayer": {"research": {"5101": 1}, "troops": {"5101": {"home": 800, "wall": 400}},
                                   "effects": [], "city": {"5020": 0}}})");
  enterCity();
  for (int day = 0; day < 8 && !any<BattleReportLayer>(2); ++day) skip(24 * 3600);
  ASSERT_TRUE(any<BattleReportLayer>()) << "they declare war and strike by themselves";
  run(1);
  picture("opponents_report");
  while (any<BattleReportLayer>(1)) {  // each raid has its own
    tap(named("close"));
    run(0.5f);
  }
  openExpedition();
  tap(showing("目标"));
  run(0.5f);
  tap(see("仇人"));
  see("玄", 5);
  picture("opponents");
}

TEST_P(ExpeditionTour, ALostAnswerSendsTheArmyOnceOrNotAtAll) {
  order("world", kWorld);
  enterCity();
  openExpedition();
  tap(showing("目标"));
  run(0.5f);
  tap(beside(see("哥布林斥候"), "选择"));
  run(0.5f);
  tap(any<TroopPicker>()->getPlusButton(0));
  const auto points = [] {
    return int(playerData<LordDataManage>()->GetModuleProperty(Property::ActionPoints));
  };
  const int before = points();
  order("misbehave?cut=0&times=1");
  tap(showing("出征"));
  const Weak<ExpeditionLayer> window = ExpeditionLayer::Instance();
  ASSERT_TRUE(waitFor([&] { return !window && any<MainCityLayer>(); }, 20));
  openExpedition();
  const int marches = playerData<BattleDataManage>()->GetBattleCount();
  EXPECT_EQ(soldiers(), 300 - 10 * marches);
  EXPECT_EQ(points(), before - marches);
}

TEST_P(ExpeditionTour, EachRefusalHasItsTurn) {
  order("world", kWorld);
  order("world", R"({"newPlayer": {"goods": {"20102": 1}}})");
  enterCity();
  const auto refuse = [this](const std::string& text) {
    tap(showing("出征"));
    see(text);
    run(0.5f);
    tap(see("确认"));
    run(0.5f);
  };
  openExpedition();
  auto* lord = playerData<LordDataManage>();
  lord->SetModuleProperty(OperateSet, Property::ActionPoints, 0);
  refuse("请选择出征目标。");
  tap(showing("目标"));
  run(0.5f);
  tap(beside(see("哥布林斥候"), "选择"));
  run(0.5f);
  refuse("行动力不足,是否购买道具?");
  tap(showing("使用", 5));
  EXPECT_TRUE(waitFor([&] { return lord->GetModuleProperty(Property::ActionPoints) > 0; }));
  run(0.5f);
  tap(named("close"));
  run(0.5f);
  refuse("请配兵");
  for (int marches = 0; marches < 2; ++marches) {
    tap(any<TroopPicker>()->getPlusButton(0));
    tap(showing("出征"));
    waitUntilFree();
    run(0.5f);
  }
  refuse("已达到最大出兵数");
}

TEST_P(ExpeditionTour, TheProtectedAndAlliesAreLeftInPeace) {
  order("world", kWarWorld);
  order("world", R"({"players": {"1000099": {"city": {"5020": 2}}},
                     "alliances": {"3": {"name": "雄狮盟", "president": 1000099, "members": [1000100]}}})");
  enterCity();
  const auto refuse = [this](const char* button, const std::string& text) {
    tap(showing(button, 5));
    see(text, 5);
    run(0.5f);
    tap(see("确认"));
    run(0.5f);
  };
  openExpedition();
  tap(showing("目标"));
  run(0.5f);
  tap(see("仇人"));
  see("老仇人", 5);
  waitUntilFree();
  auto* city = playerData<PlayerSceneData>();
  city->SetModuleProperty(OperateSet, Property::CityState, CityRules::Newcomer);
  refuse("宣战", "你处于新手保护状态,无法开战!");
  city->SetModuleProperty(OperateSet, Property::CityState, CityRules::Unprotected);
  refuse("宣战", "该玩家处于免战状态,不能攻打");
  order("world", R"({"players": {"1000099": {"city": {"5020": 0}}}})");
  refuse("宣战", "同一盟内玩家不能攻打");
}

TEST_P(GameLook, Expedition) {
  order("world", kWorld);
  enterCity();
  ExpeditionLayer::create()->open();
  run(0.5f);
  waitUntilFree();
  picture("expedition");
  tap(showing("目标"));
  run(1);
  picture("targets");
  tap(see("精英怪"));
  tap(see("详情"));
  run(1);
  picture("monster");
}

TEST_P(GameLook, BattleReport) {
  enterCity();
  const int own = GeneralDataManage::sharedInstance()->GetPlayID();
  BattleReport report{14005, "2014-03-05 08:07:06"};
  report.attacker = {.playerID = own,
                     .attacker = true,
                     .won = true,
                     .counts = {120, 30, 0, 4, 0, 1},
                     .losses = {12, 3, 0, 0, 0, 0},
                     .magicka = 2300,
                     .gold = 230000,
                     .experience = 190,
                     .prizes = {{4, 71001, 1}, {5, 21011, 2}}};
  report.defender = {.playerID = 14005};
  BattleReportLayer::show(report);
  see("您胜利了!");
  run(1);
  picture("report_won");
  EXPECT_TRUE(named("more"));
  drag(see("x2300"), {-200, 0});
  run(1);
  EXPECT_FALSE(named("more"));
  tap(tagged<MenuItem>(21011));
  EXPECT_TRUE(any<ItemShowLayer>());
  tap(tagged<MenuItem>(71001));
  EXPECT_FALSE(any<ItemShowLayer>());
  run(0.5f);
  picture("report_equipment");
  tap(see("确定"));
  EXPECT_FALSE(any<EquipShowLayer>());
  tap(tagged<MenuItem>(71001));
  EXPECT_TRUE(any<EquipShowLayer>());
  tap(named("close"));
  run(0.5f);
  EXPECT_FALSE(any<EquipShowLayer>()) << "it went with its report";

  BattleReportLayer::show(report);
  see("您胜利了!");
  run(1);
  tap(see("详细数据"));
  picture("report_won_details");
  tap(named("close"));
  run(1);

  report.defender = {.playerID = own,
                     .counts = {50},
                     .losses = {50},
                     .defencesLost = {20, 3, 0},
                     .wallBefore = 100720,
                     .wallAfter = 100720,
                     .magicka = 50,
                     .gold = 60,
                     .gloryLost = 9};
  report.attacker.playerID = own + 1;
  report.allies = {report.defender, report.defender};
  BattleReportLayer::show(report);
  see("您失败了!");
  run(1);
  picture("report_lost");
  tap(see("详细数据"));
  picture("report_lost_details");
}
