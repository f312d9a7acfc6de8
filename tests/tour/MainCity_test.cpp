/*
 * Checks that the main screen shows what the client's data says and reacts to its menus, effects
 * and level-ups. Most of the tests change the data modules or post a notification directly, let
 * some frames run and then look at labels and nodes. Where a test needs a certain city, order
 * prepares the server's record before enterCity.
 */
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/MailModule/PlayerMailData.h"
#include "GameLayer/LayerModule/MainCityLayer/BufLayer.h"
#include "GameLayer/LayerModule/MainCityLayer/LevelUpPanel.h"
#include "GameLayer/LayerModule/MainCityLayer/MainCityLayer.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "engine/base/NotificationCenter.h"
#include "engine/scene/Director.h"
#include "tests/tour/GameTour.h"

using namespace eng;

TEST_P(GameLook, MainScreen) {
  order("world", R"({"newPlayer": {"name": "Arthur", "icon": 3,
                                   "city": {"5011": 95, "5013": 10}, "lord": {"5301": 12}}})");
  enterCity();
  run(2);
  playerData<PlayerMailData>()->SetNewMailSize(104);
  ObliqueMap::current()->createBtnList(1);
  run(1);
  picture("main_screen");
  NotificationCenter::shared()->post("USER_LEVELUP_ANIMATE");
  run(1);
  picture("main_screen_level_up");
}

TEST_P(GameTour, TheMainScreenFollowsWhoeverChangesWhatItShows) {
  enterCity();
  auto* city = playerData<PlayerSceneData>();
  city->SetModuleProperty(OperateSet, Property::Gold, 1234);
  playerData<LordDataManage>()->SetModuleProperty(OperateSet, Property::ActionPoints, 7);
  playerData<PlayerMailData>()->SetNewMailSize(38);
  // The test does not call the screen after the three changes; the labels have to follow within
  // these frames.
  run(2);
  const auto text = [this](const char* name) { return dynamic_cast<BitmapLabel*>(named(name))->getString(); };
  EXPECT_EQ(text("m_pLabelGold"), "1234");
  EXPECT_TRUE(text("m_pLabelMobility").starts_with("7/"));
  EXPECT_TRUE(showing("38"));
}

TEST_P(GameTour, TheTipOfAnEffectCanBeReadWhileItsRowIsMadeAnew) {
  enterCity();
  BufLayer* effects = nullptr;
  for (Node* node : MainCityLayer::current()->getChildren())
    if (auto* found = dynamic_cast<BufLayer*>(node)) effects = found;
  ASSERT_TRUE(effects);
  tap(effects->getChildren().front()->getChildren().back());
  see("剩余时间");
  picture("effect_tip");
  // Makes the row anew while its tip is open; the tip must stay readable without the node that was
  // tapped.
  effects->refreshBufLayer();
  run(0.1f);
  EXPECT_TRUE(mentioning("剩余时间"));
}

TEST_P(GameTour, TheCityRisesOnceNothingIsMissing) {
  // Building 1 is at level 2 here already. The test then sets values in the client alone and puts
  // them right one by one, so that each refusal gives the next reason.
  order("world", R"({"newPlayer": {"name": "Arthur", "city": {"5011": 100, "5013": 5}, "lord": {"5301": 3},
    "buildings": [{"serial": 1, "type": 1001, "x": 12, "y": 12, "level": 2},
                  {"serial": 2, "type": 1002, "x": 4, "y": 24, "level": 1}]}})");
  enterCity();
  const auto isRefused = [this](const char* reason) {
    tap(named("m_pButtonUpdateGlory"));
    see(reason);
    run(0.5f);
    tap(see("确认"));
    run(0.5f);
  };
  auto* city = playerData<PlayerSceneData>();
  city->SetModuleProperty(OperateSet, Property::Glory, 60);
  playerData<LordDataManage>()->SetModuleProperty(OperateSet, Property::LordLevel, 2);
  city->GetCityBuildInfo(0, 1)->level = 1;
  // 85 are needed, and 85 - 60 = 25. The reasons come in a fixed order, so the lord's level and
  // the building are named only after this one is met.
  isRefused("还需要25文明度");
  city->SetModuleProperty(OperateSet, Property::Glory, 85);
  isRefused("需要君主3级");
  playerData<LordDataManage>()->SetModuleProperty(OperateSet, Property::LordLevel, 3);
  isRefused("需要大本营2级");
  city->GetCityBuildInfo(0, 1)->level = 2;
  tap(named("m_pButtonUpdateGlory"));
  EXPECT_TRUE(waitFor([&] { return city->GetModuleProperty(Property::CityLevel) == 2; }));
  run(1);
  EXPECT_EQ(dynamic_cast<BitmapLabel*>(named("m_pLabelMainCityLevel"))->getString(), "2");
}

TEST_P(GameTour, TheMainScreenMakesRoomAndCongratulates) {
  enterCity();
  ObliqueMap::current()->createBtnList(1);
  Menu* popMenu = ObliqueMap::current()->popMenu().getMenu();
  const Node* bottomMenu = MainCityLayer::current()->getBottomMenu();
  // Each tap turns the menus over: they are checked open, hidden and open again, and the last tap
  // leaves them hidden, which the check of getIsHide below relies on.
  for (const bool isHidden : {false, true, false}) {
    run(0.5f);
    EXPECT_EQ(popMenu->getPositionY(), isHidden ? 28 : 78);
    EXPECT_EQ(bottomMenu->getPositionX(), isHidden ? Director::shared()->getWinSize().width : 0);
    tap(tagged<ControlButton>(15));
  }

  const auto panels = [] {
    int count = 0;
    for (const Node* child : Director::shared()->getRunningScene()->getChildren())
      count += dynamic_cast<const LevelUpPanel*>(child) != nullptr;
    return count;
  };
  for (int level = 2; level <= 3; ++level) NotificationCenter::shared()->post("USER_LEVELUP_ANIMATE");
  EXPECT_EQ(panels(), 1);
  // Had this tap got through to the button, the menus would be open again. After 0.6 seconds the
  // panel takes taps, and the next one closes it.
  tap(tagged<ControlButton>(15));
  run(0.6f);
  EXPECT_EQ(panels(), 1) << "the first taps were meant for something else";
  EXPECT_TRUE(MainCityLayer::current()->getIsHide()) << "and reach nothing";
  tap(Vec2{240, 160});
  run(0.6f);
  EXPECT_EQ(panels(), 0);
  NotificationCenter::shared()->post("USER_LEVELUP_ANIMATE");
  // Left alone, the panel closes by itself within these 6.2 seconds.
  run(6.2f);
  EXPECT_EQ(panels(), 0);
}
