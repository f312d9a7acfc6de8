/*
 * Plays allied support from both sides through the game's own windows: the player sends soldiers
 * to an ally who asked for help and calls them back, then two allies' armies stand in his city
 * during an attack and one of them is sent away. The world is laid out as JSON before the city is
 * entered, and a test passes in the pieces that differ. From then on it acts mostly by taps, moves
 * time on with skip, and reads the outcome from the texts shown or the soldiers at home.
 */
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/Rules/BattleInfo.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameLayer/LayerModule/BarracksLayer/CityWallGarrisonLayer.h"
#include "GameLayer/LayerModule/BarracksLayer/TroopPicker.h"
#include "GameLayer/LayerModule/ExpeditionLayer/ExpeditionLayer.h"
#include "tests/tour/GameTour.h"

using namespace eng;

namespace {

/// The new player and two others are allies, and none is a newcomer. One of them asks for help.
class SupportTour : public GameTour {
 protected:
  static constexpr int kOwn = 1000100;  // the id after the last one

  // What is in `more` is pasted right before the closing brace, so it must be empty or start with
  // a comma.
  static std::string player(const std::string& name, int x, const std::string& more) {
    return R"({"name": ")" + name + R"(", "x": )" + std::to_string(x) +
           R"(, "y": 30, "lord": {"5301": 9}, "research": {"5101": 2, "5102": 1}, "city": {"5020": 0})" +
           more + "}";
  }
  // `ofAllies` goes to both allies, `own` into the new player's record. The alliance names 1000100
  // as a member before he exists, hence the check of his id after entering.
  void enterWith(const std::string& ofAllies, const std::string& ofFoe, const std::string& own) {
    const std::string now = std::to_string(time(nullptr));
    order("world", R"({
      "newPlayer": {"city": {"5020": 0}, "effects": [], "research": {"5101": 1},
                    "troops": {"5101": {"home": 300}})" +
                       own + R"(},
      "players": {"1000097": )" +
                       player("黑骑士", 50, ofFoe) + R"(,
                  "1000098": )" +
                       player("晨星", 20, ofAllies) + R"(,
                  "1000099": )" +
                       player("白狼", 21, ofAllies) + R"(},
      "alliances": {"3": {"name": "雄狮盟", "level": 2, "president": 1000099, "members": [1000098, 1000100],
                          "helpRequests": {"1000099": )" +
                       now + "}}}}");
    enterCity();
    ASSERT_EQ(GeneralDataManage::sharedInstance()->GetPlayID(), kOwn);
  }
  static int soldiers() { return playerData<MilitaryAffairsManager>()->GetArmsCountByType(ArmsAtHome); }
};

INSTANTIATE_TEST_SUITE_P(Window, SupportTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);

}  // namespace

TEST_P(SupportTour, AnAllyAsksForHelpAndGetsIt) {
  enterWith("", "", "");
  // He has a record to place only after entering; (22, 30) is next to the ally at (21, 30).
  order("world", R"({"players": {"1000100": {"x": 22, "y": 30}}})");
  ExpeditionLayer::create()->open();
  run(0.5f);
  waitUntilFree();
  tap(see("军情"));
  see("白狼", 5);
  see("0/4");
  waitUntilFree();
  picture("ally_requests");
  tap(beside(see("白狼"), "支援"));
  run(0.5f);
  see("白狼");
  // A tap adds ten soldiers: five leave 300 - 50 = 250 at home.
  for (int tens = 5; tens > 0; --tens) tap(any<TroopPicker>()->getPlusButton(0));
  tap(showing("出征"));
  waitUntilFree();
  EXPECT_EQ(soldiers(), 250);
  run(0.5f);
  picture("support_sent");
  tap(see("确认"));
  run(0.5f);
  tap(see("已出征"));
  see("前往");
  skip(1800);
  see("驻守", 5);
  picture("support_stationed");
  tap(see("军情"));
  see("1/4", 5);
  waitUntilFree();
  // A second army for the same ally is refused while the first is there, so this must come before
  // the recall.
  tap(showing("支援"));
  see("已经对该玩家支援,若想更改支援兵数请先召回");
  run(0.5f);
  tap(see("确认"));
  run(0.5f);
  tap(see("已出征"));
  tap(showing("召回"));
  see("返回", 5);
  skip(1800);
  EXPECT_TRUE(waitFor([] { return soldiers() == 300; }));
}

TEST_P(SupportTour, TwoAlliesDefendTheCityAndOneIsSentHome) {
  // The allies' marches and the player's guests describe the same two armies and must agree. A
  // march of 86400 seconds outlasts the skip below.
  enterWith(R"(, "marches": {"out": [{"type": 3, "target": 1000100, "state": 4, "begin": )" +
                std::to_string(time(nullptr)) +
                R"(, "seconds": 86400, "distance": 600, "troops": {"5101": 120}}]})",
            ", " + attack(BattlePlunder, 1000, 60),
            R"(, "marches": {"guests": [1000098, 1000099]},
               "buildings": [{"serial": 1, "type": 1001, "x": 12, "y": 12, "level": 1},
                             {"serial": 5, "type": 1008, "x": 8, "y": 16, "level": 1}])");
  CityWallGarrisonLayer::createWithBuilding(5)->open();
  run(0.5f);
  tap(see("盟军"));
  see("晨星", 5);
  see("2/4");
  waitUntilFree();
  picture("allies");
  tap(beside(see("晨星"), "详情"));
  run(0.5f);
  see("盟军详情");
  see("120");
  picture("ally_army");
  tap(see("确定"));
  run(0.5f);

  skip(1000);
  see("您胜利了!", 10);
  run(0.5f);
  tap(see("详细数据"));
  // The report has a page for each defender, the player first, and no way on after the third.
  see("1000100,(");
  tap(named("next"));
  see("1000098,(");
  tap(named("next"));
  see("1000099,(");
  EXPECT_FALSE(named("next"));
  picture("report_ally");
  tap(named("close"));
  run(1);

  tap(beside(see("晨星"), "撤军"));
  EXPECT_TRUE(waitFor([this] { return !showing("晨星"); }));
  see("白狼");
  see("1/4");
}
