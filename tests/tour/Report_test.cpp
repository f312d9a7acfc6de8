#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/MailModule/PlayerMailData.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameLayer/LayerModule/BattleReportLayer/BattleReportLayer.h"
#include "GameLayer/LayerModule/ShopLayer/FastShop.h"
#include "tests/tour/GameTour.h"

using namespace eng;

namespace {

/// The player's 100 soldiers, 40 on the wall, are attacked by two others within 1000 seconds.
class ReportTour : public GameTour {
 protected:
  static std::string foe(const std::string& name, int type, int soldiers) {
    return R"({"name": ")" + name + R"(", "x": 50, "y": 30, "lord": {"5301": 9}, "research": {"5101": 1},
      "marches": {"out": [{"type": )" +
           std::to_string(type) + R"(, "target": 1000100, "begin": )" + std::to_string(time(nullptr)) +
           R"(, "seconds": 1000, "troops": {"5101": )" + std::to_string(soldiers) + "}}]}}";
  }
  void orderAttacks(int type, int first, int second) {
    order(
        "world",
        R"({"newPlayer": {"city": {"5020": 0, "5001": 8000, "5002": 9000}, "effects": [], "research": {"5101": 1},
                                     "troops": {"5101": {"home": 100, "wall": 40}}},
                       "players": {"1000098": )" +
            foe("黑骑士", type, first) + R"(, "1000099": )" + foe("灰熊", type, second) + "}}");
  }
  static int soldiers() { return playerData<MilitaryAffairsManager>()->GetArmsCountByType(ArmsAtHome); }
  static int city(int property) { return int(playerData<PlayerSceneData>()->GetModuleProperty(property)); }
};

INSTANTIATE_TEST_SUITE_P(Window, ReportTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);

}  // namespace

TEST_P(ReportTour, TwoWaitUntilTheShopIsClosed) {
  orderAttacks(1, 5, 900);
  enterCity();
  auto* shop = FastShop::createWithGoodIDVec({20102});
  shop->open();
  run(0.5f);
  const int magicka = city(Property::Magicka);
  skip(1000);
  EXPECT_TRUE(waitFor([&] { return city(Property::Magicka) < magicka && soldiers() < 70; }));
  run(2);
  EXPECT_FALSE(any<BattleReportLayer>());
  shop->close();
  for (const char* result : {"您失败了!", "您胜利了!"}) {
    see(result);
    run(0.5f);
    tap(named("close"));
    run(1);
  }
  EXPECT_FALSE(any<BattleReportLayer>());
}

TEST_P(ReportTour, WhoWasAwayFindsWhatTheServerKnows) {
  orderAttacks(1, 5, 900);
  enterCity();
  const int mails = playerData<PlayerMailData>()->GetNewMailSize();
  restart();
  skip(1000);
  enterCity();
  EXPECT_FALSE(any<BattleReportLayer>());
  EXPECT_EQ(soldiers(), 60);
  EXPECT_EQ(playerData<MilitaryAffairsManager>()->GetArmsCountByType(ArmsOnWall), 0);
  EXPECT_LT(city(Property::Gold), 9000);
  EXPECT_TRUE(waitFor([&] { return playerData<PlayerMailData>()->GetNewMailSize() == mails + 2; }));
}

TEST_P(ReportTour, WhoseCityFallsGetsANewPlace) {
  orderAttacks(2, 3000, 5);
  enterCity();
  skip(1000);
  see("您的城池已被攻破，是否迁城？", 10);
  run(1);
  picture("city_fallen");
  EXPECT_EQ(city(Property::CityState), 3);
  tap(see("确认"));
  see("随机迁城成功");
  EXPECT_TRUE(waitFor([] { return city(Property::CityState) == 0; }));
  run(0.5f);
  tap(see("确认"));
  run(0.5f);
  see("您失败了!");
}
