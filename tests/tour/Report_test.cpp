/*
 * Checks that two battle reports due together appear one after the other above an open shop and
 * leave it open when closed.
 */
#include "GameClass/Rules/BattleInfo.h"
#include "GameLayer/LayerModule/BattleReportLayer/BattleReportLayer.h"
#include "GameLayer/LayerModule/ShopLayer/FastShop.h"
#include "tests/tour/GameTour.h"

// Both plunderers are due after the same 1000. 900 soldiers beat the city's 100 + 40 and 5 do not,
// so one defeat and one victory are reported.
TEST_P(GameTour, TwoReportsOpenOverTheShop) {
  const auto plunderer = [](int soldiers) {
    return R"({"lord": {"5301": 9}, "research": {"5101": 1}, )" + attack(BattlePlunder, 1000, soldiers) + "}";
  };
  order("world", R"({"newPlayer": {"city": {"5020": 0}, "effects": [], "research": {"5101": 1},
                                   "troops": {"5101": {"home": 100, "wall": 40}}},
                     "players": {"1000098": )" +
                     plunderer(5) + R"(, "1000099": )" + plunderer(900) + "}}");
  enterCity();
  FastShop::createWithGoodIDVec({20102})->open();
  run(0.5f);
  skip(1000);
  for (const char* result : {"您失败了!", "您胜利了!"}) {
    see(result);
    run(0.5f);
    tap(named("close"));
    run(1);
  }
  EXPECT_FALSE(any<BattleReportLayer>());
  tap(named("close"));
  run(0.5f);
  EXPECT_FALSE(any<FastShop>());
}
