/*
 * Checks that windows already open follow changes made behind them: an attack on the city, work
 * that comes to its end, a purchase in a second window. A test first orders the starting player
 * from the server, then enters the city and opens layers on top of one another. Later it moves the
 * server's time or state and looks at the same layers again, closing them from the top down to
 * reach those beneath.
 */
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/Rules/ArmyRules.h"
#include "GameClass/Rules/BattleInfo.h"
#include "GameClass/SubModule/BuildingDataModule/CityBuildingNetModule.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameLayer/LayerModule/BagLayer/BagLayer.h"
#include "GameLayer/LayerModule/BarracksLayer/CityWallGarrisonLayer.h"
#include "GameLayer/LayerModule/BarracksLayer/MakeSoldiersLayer.h"
#include "GameLayer/LayerModule/DetailsLayer/CommonBuildingUpgradeLayer.h"
#include "GameLayer/LayerModule/DetailsLayer/MakeSoldiersDetailsLayer.h"
#include "GameLayer/LayerModule/RoleLayer/RoleLayer.h"
#include "engine/ui/EditBox.h"
#include "tests/tour/GameTour.h"

using namespace eng;

/// A window stays open while something else changes what it shows.
class OpenWindows : public GameTour {
 protected:
  void close() {
    tap(named("close"));
    run(0.5f);
  }
};
INSTANTIATE_TEST_SUITE_P(Window, OpenWindows, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);

// The numbers tell the troops apart. At first 80 + 40 = 120 are at home, and the 50 on the wall
// are not among them; the wall window shows the first kind as 50/80. After the lost battle the
// wall has 0 and 30 of the 80 are left, so the lord's window ends at 30 + 40 = 70.
TEST_P(OpenWindows, FollowAnAttack) {
  order("world", R"({"newPlayer": {"effects": [], "city": {"5020": 0}, "research": {"5101": 1, "5102": 1},
    "buildings": [{"serial": 1, "type": 1001, "x": 12, "y": 12, "level": 1},
                  {"serial": 2, "type": 1002, "x": 4, "y": 24, "level": 1},
                  {"serial": 3, "type": 1008, "x": 8, "y": 16, "level": 1}],
    "troops": {"5101": {"home": 80, "wall": 50}, "5102": {"home": 40}}},
    "players": {"1000099": {"name": "老仇人"}}})");
  enterCity();
  RoleLayer::createFromSceneFile()->open();
  see("120/");
  CityWallGarrisonLayer::createWithBuilding(3)->open();
  run(0.5f);
  see("50/80");
  // Ten of the second kind are chosen but not sent, so the choice must survive the battle as
  // 10/40.
  tap(any<TroopPicker>()->getPlusButton(1));
  see("10/40");
  order("world",
        R"({"players": {"1000099": {"lord": {"5301": 7}, "city": {"5020": 0}, "research": {"5101": 1}, )" +
            attack(BattlePlunder, 60, 400) + "}}}");
  // Goes beyond the 60 given to the attack, so the battle is over by then.
  skip(70);
  see("您失败了!", 10);
  run(1);
  close();  // the report
  see("0/30");
  see("10/40");
  picture("garrison_after_attack");
  any<CityWallGarrisonLayer>()->removeFromParent();
  see("70/");
}

TEST_P(OpenWindows, FollowWorkThatEnds) {
  order("world", R"({"newPlayer": {"city": {"5001": 15000, "5002": 15000, "5014": 2}, "research": {"5101": 1},
    "buildings": [{"serial": 1, "type": 1001, "x": 12, "y": 12, "level": 1},
                  {"serial": 2, "type": 1002, "x": 4, "y": 24, "level": 1},
                  {"serial": 3, "type": 1004, "x": 8, "y": 8, "level": 1},
                  {"serial": 5, "type": 1005, "x": 16, "y": 16, "level": 1},
                  {"serial": 4, "type": 1007, "x": 16, "y": 8, "level": 5}]}})");
  enterCity();
  auto* net = netModule<CityBuildingNetModule>();
  net->StudyTechnic({5101, ArmyRules::kSoldierResearch});
  waitUntilFree();
  net->UpgradeBuilding(*playerData<PlayerSceneData>()->GetCityBuildInfo(0, 1));
  waitUntilFree();
  // The expected price comes from the rules, once for level 1 and once for level 2, so the test
  // holds when the price table changes.
  const auto price = [](int level) { return std::to_string(ArmyRules::trainingPrice(5101, level).magicka); };
  MakeSoldiersLayer::createWithBuilding(3)->open();
  run(0.5f);
  ASSERT_TRUE(see(price(1)));
  MakeSoldiersDetailsLayer::createWithSoldier(5101, true)->open();
  run(0.5f);
  CommonBuildingUpgradeLayer::createWithBuilding(3)->open();
  run(0.5f);
  see("需要大本营 等级2");
  // Long enough for the upgrade of building 1 and the research; the open window must then drop its
  // demand by itself.
  skip(400);
  EXPECT_TRUE(waitFor([&] { return !mentioning("需要大本营"); }));
  picture("upgrade_possible_meanwhile");
  CommonBuildingUpgradeLayer* upgrade = any<CommonBuildingUpgradeLayer>();
  EXPECT_TRUE(upgrade->getChildByTag<ControlButton>(2)->isEnabled());
  upgrade->removeFromParent();
  run(0.1f);
  picture("soldier_after_research");
  close();
  see(price(2));
  picture("barracks_after_research");
}

TEST_P(OpenWindows, KeepTheChoiceWhenAnotherBuys) {
  order("world", R"({"newPlayer": {"goods": {"26101": null, "27001": 1, "27002": 2}}})");
  enterCity();
  const auto count = [](int id) { return playerData<StorageDataManage>()->GetGoodCount(id); };
  BagLayer::create()->open();
  run(0.5f);
  tap(named("27001"));
  tap(showing("打开", 5));  // its key is missing
  run(0.5f);
  tap(any<EditBox>());
  type("2");
  press(SDLK_RETURN);
  // What the box holds before the purchase; buying the key must not reset it.
  const std::string quantity = any<EditBox>()->getText();
  tap(see("购买"));
  ASSERT_TRUE(waitFor([&] { return count(26101) > 0; }));
  EXPECT_EQ(any<EditBox>()->getText(), quantity);
  picture("key_bought");
  close();
  tap(showing("打开", 5));
  ASSERT_TRUE(waitFor([&] { return count(27001) == 0; }));
  // The emptied stack was 27001. The 2 left of 27002 show that the tap did not open the next kind
  // of goods.
  EXPECT_EQ(count(27002), 2);
  see("宝箱");
  run(0.5f);
  close();
  see("请选择要查看的道具");  // and a second tap opens nothing
}
