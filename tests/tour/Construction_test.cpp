#include "GameLayer/GeneralLayer/Slider.h"
#include "GameLayer/LayerModule/CityWallLayer/CityWallLayer.h"
#include "GameLayer/LayerModule/CreateBuildLayer/CreateBuildCell.h"
#include "GameLayer/LayerModule/CreateBuildLayer/CreateBuildLayer.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "tests/tour/GameTour.h"

using namespace eng;

TEST_P(GameLook, Construction) {
  order("world", R"({"newPlayer": {
    "buildings": [{"serial": 1, "type": 1001, "x": 12, "y": 12, "level": 1},
                  {"serial": 2, "type": 1002, "x": 4, "y": 24, "level": 3},
                  {"serial": 3, "type": 1005, "x": 8, "y": 8, "level": 1}]}})");
  enterCity();
  readScene<CreateBuildLayer>("CreateBuildLayer")->open();
  run(1);
  picture("construct");
  for (int i = 0; i < 2; ++i) drag(tagged<ScrollView>(100), {-300, 0});
  run(1);
  picture("construct_needs");
  tap(tagged<ControlButton>(12));
  run(0.2f);
  picture("construct_back");
  tap(named("close"));
  run(1);
  CityWallLayer::createWithBuilding(2)->open();
  run(1);
  drag(any<Slider>()->getButton(), {60, 0});
  picture("wall");
}

TEST_P(GameTour, AWallGetsTheDefencesThatMagickaAllows) {
  order("world", R"({"newPlayer": {"city": {"5001": 1000}}})");
  enterCity();
  CityWallLayer::createWithBuilding(2)->open();
  run(1);
  EXPECT_FALSE(tagged<ControlButton>(2)->isEnabled());
  drag(any<Slider>()->getButton(), {190, 0});  // 60 have room, 50 can be paid
  see("建造数量:50/60");
  see("00:07:30");
  tap(see("建造"));
  see("剩余时间");
  skip(100);
  tap(see("加速"));
  see("确定加速吗");
  run(0.5f);
  tap(named("m_pButtonSpeedUp"));
  see("陷阱:50");
  see("当前城防:50/60");
}

TEST_P(GameTour, ACardLeadsToPlacingItsBuilding) {
  enterCity();
  run(1);
  tap(tagged<MenuItem>(11));
  run(1);
  tap(scrollTo("哨塔"));  // it needs a better headquarters
  run(0.5f);
  EXPECT_TRUE(any<CreateBuildLayer>());
  tap(scrollTo("仓库"));
  run(0.5f);
  EXPECT_TRUE(ObliqueMap::current()->getIsBuildingTempExist());
  EXPECT_FALSE(any<CreateBuildLayer>());
  picture("placing");
  EXPECT_FALSE(named("m_pButtonUserInfo")) << "nothing lies over the new building's buttons";
  tap(ObliqueMap::current()->placement().getCancelButton());
  run(0.1f);
  EXPECT_TRUE(named("m_pButtonUserInfo"));
}
