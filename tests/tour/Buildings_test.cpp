#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/TDataType.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameLayer/GeneralLayer/CustomIndicator.h"
#include "GameLayer/LayerModule/ChatLayer/TotalChatLayer.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "engine/base/NotificationCenter.h"
#include "tests/tour/GameTour.h"

using namespace eng;

// Gold for one step of a mine; the academy's next level needs a better headquarters.
static const std::string kWorld = R"({"newPlayer": {
  "city": {"5001": 500, "5002": 20000},
  "buildings": [{"serial": 1, "type": 1001, "x": 12, "y": 12, "level": 7},
                {"serial": 2, "type": 1002, "x": 4, "y": 24, "level": 9},
                {"serial": 3, "type": 1006, "x": 8, "y": 8, "level": 3},
                {"serial": 4, "type": 1007, "x": 16, "y": 8, "level": 7}]}})";

/// What a tap on the building brings.
static void showMenu(int serial) {
  NotificationCenter::shared()->post("CREATE_BTN_LIST", TDataType<int>::create(serial));
}

TEST_P(GameLook, BuildingWindows) {
  order("world", kWorld);
  enterCity();
  run(0.5f);
  for (const auto& [serial, name] : {std::pair{2, "wall"}, {3, "mine"}, {4, "academy"}}) {
    showMenu(serial);
    run(0.5f);
    tap(see("信息"));
    run(0.5f);
    picture(std::string("details_") + name);
    tap(named("close"));
    run(0.5f);
    tap(see("升级"));  // the menu is back
    run(0.5f);
    picture(std::string("upgrade_") + name);
    const auto place = [this](const char* part) { return GuideRegister::placeOf(named(part)); };
    const Rect covered = place("m_pButtonUpgrade").intersection(place("m_pNeedUpgradeTime"));
    EXPECT_EQ(covered.width * covered.height, 0) << name;
    tap(named("close"));
    run(0.5f);
  }
}

class BuildingTour : public GameTour {
 protected:
  void openUpgrade(int serial) {
    showMenu(serial);
    run(0.5f);
    tap(see("升级"));
    run(0.5f);
  }
};
INSTANTIATE_TEST_SUITE_P(Window, BuildingTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);

TEST_P(BuildingTour, AnUpgradeCostsWhatItSaysAndGoesOnThroughARestart) {
  order("world", R"({"newPlayer": {
    "city": {"5001": 10000, "5002": 20000, "5006": 100},
    "buildings": [{"serial": 1, "type": 1001, "x": 12, "y": 12, "level": 4},
                  {"serial": 2, "type": 1002, "x": 4, "y": 24, "level": 1},
                  {"serial": 3, "type": 1006, "x": 8, "y": 8, "level": 3}]}})");
  enterCity();
  run(0.5f);
  const auto value = [](int property) {
    return int(playerData<PlayerSceneData>()->GetModuleProperty(property));
  };
  const auto level = [] { return playerData<PlayerSceneData>()->GetCityBuildInfo(0, 3)->level; };
  openUpgrade(3);
  tap(see("6000"));
  see("加速");  // the building's menu is back
  run(0.5f);
  picture("menu_of_four");
  EXPECT_GE(GuideRegister::placeOf(see("信息")->getParent()).x,
            GuideRegister::placeOf(any<TotalChatLayer>()).maxX());
  EXPECT_EQ(value(Property::Magicka), 4000);

  openUpgrade(2);
  tap(see("1300"));
  see("建筑队列已满，是否使用道具扩充");
  tap(see("取消"));
  run(0.5f);

  restart();
  enterCity();
  run(0.5f);
  EXPECT_EQ(value(Property::Magicka), 4000);
  EXPECT_EQ(level(), 3);
  skip(400);  // of 1000 seconds
  showMenu(3);
  run(0.5f);
  tap(see("加速"));
  see("确定加速吗");
  run(0.5f);
  picture("speed_up");
  tap(named("m_pButtonSpeedUp"));
  EXPECT_TRUE(waitFor([&] { return level() == 4; }));
  see("升级");  // the menu is back here too
  EXPECT_EQ(value(Property::Diamonds), 94) << "600 seconds or a little less";
}

TEST_P(BuildingTour, AnExtendedQueueThatIsFullOffersSpeed) {
  order("world", R"({"newPlayer": {
    "effects": [{"goods": 22101, "properties": [5014], "during": 1, "afterwards": 1, "seconds": 3600}],
    "buildings": [{"serial": 1, "type": 1001, "x": 12, "y": 12, "level": 4},
                  {"serial": 2, "type": 1002, "x": 4, "y": 24, "level": 1},
                  {"serial": 3, "type": 1006, "x": 8, "y": 8, "level": 3}]}})");
  enterCity();
  run(0.5f);
  openUpgrade(3);
  tap(see("6000"));
  see("加速");
  openUpgrade(2);
  tap(see("1300"));
  see("是否加速金矿升级");
  run(0.5f);
  tap(named("m_pButtonSpeedUp"));
  EXPECT_TRUE(waitFor([] { return playerData<PlayerSceneData>()->GetCityBuildInfo(0, 3)->level == 4; }));
  see("你已升至2级");
  run(0.6f);
  tap(see("恭喜"));
  run(0.6f);
  tap(see("1300"));  // the window has stayed, and now there is room
  EXPECT_TRUE(waitFor([] { return playerData<PlayerSceneData>()->GetCityBuildInfo(0, 2)->state == 1; }));
}

TEST_P(BuildingTour, AClosingWindowHearsNoSecondTap) {
  order("world", R"({"newPlayer": {"city": {"5001": 20000},
    "buildings": [{"serial": 1, "type": 1001, "x": 12, "y": 12, "level": 4},
                  {"serial": 3, "type": 1006, "x": 8, "y": 8, "level": 3}]}})");
  enterCity();
  run(0.5f);
  openUpgrade(3);
  const Vec2 place = named("m_pButtonUpgrade")->convertToWorldSpaceAR({});
  tap(place);
  CustomIndicator::sharedInstance()->StopRunning();  // as a quick answer does
  run(0.05f);
  EXPECT_TRUE(named("m_pButtonUpgrade"));
  tap(place);
  run(1);
  see("加速");
  EXPECT_FALSE(showing("确认"));
}
