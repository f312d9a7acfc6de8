#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameLayer/GeneralLayer/IndicatorManager.h"
#include "GameLayer/LayerModule/BarracksLayer/TroopPicker.h"
#include "GameLayer/LayerModule/BattleReportLayer/BattleReportLayer.h"
#include "GameLayer/LayerModule/ExpeditionLayer/ExpeditionLayer.h"
#include "tests/tour/GameTour.h"

using namespace eng;

// The first class is researched and has 300 soldiers.
static const std::string kWorld = R"({"newPlayer": {
  "lord": {"5301": 5}, "research": {"5101": 1}, "troops": {"5101": {"home": 300}}}})";

/// The windows of marches and battles.
class ExpeditionTour : public GameTour {
 protected:
  void openExpedition() {
    tap(showing("出征", 5));
    run(0.5f);
    waitUntilFree();
  }
  void waitUntilFree() {
    EXPECT_TRUE(waitFor([this] { return !any<IndicatorManager>(); }));
  }
  /// From the open expedition window.
  void march(const std::string& monster, int tens) {
    tap(showing("目标"));
    run(0.5f);
    tap(beside(see(monster), "选择"));
    run(0.5f);
    see(monster);
    for (; tens > 0; --tens) tap(any<TroopPicker>()->getPlusButton(0));
    tap(showing("出征"));
    waitUntilFree();
  }
  static int soldiers() { return playerData<MilitaryAffairsManager>()->GetArmsCountByType(ArmsAtHome); }
  static double gold() { return playerData<PlayerSceneData>()->GetModuleProperty(Property::Gold); }
};

INSTANTIATE_TEST_SUITE_P(Window, ExpeditionTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);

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
  picture("battles");
  tap(showing("选择"));
  run(1);
  see("老仇人");
  for (int tens = 5; tens > 0; --tens) tap(any<TroopPicker>()->getPlusButton(0));
  tap(showing("出征"));
  waitUntilFree();
  EXPECT_EQ(soldiers(), 150);
  skip(24 * 3600);
  see("您胜利了!", 10);
}

TEST_P(GameLook, Expedition) {
  order("world", kWorld);
  enterCity();
  ExpeditionLayer::create()->open();
  run(0.5f);
  waitFor([this] { return !any<IndicatorManager>(); });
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
  tap(see("详细数据"));
  picture("report_won_details");
  tap(named("close"));
  run(1);

  report.defender = {.playerID = own,
                     .counts = {50},
                     .losses = {50},
                     .defencesLost = {20, 3, 0},
                     .wallBefore = 100,
                     .wallAfter = 40,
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
