#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/PopupMessageView.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/BagLayer/ItemShowLayer.h"
#include "GameLayer/LayerModule/EquipShowLayer/EquipShowLayer.h"
#include "GameLayer/LayerModule/MainCityLayer/LevelUpPanel.h"
#include "GameLayer/LayerModule/ShopLayer/FastShop.h"
#include "engine/scene/Director.h"
#include "tests/tour/GameTour.h"

using namespace eng;

TEST_P(GameTour, QuickShop) {
  enterCity();
  FastShop::createWithGoodIDVec({24113, 20104, 22001, 24108})->open();
  ASSERT_TRUE(showing("使用", 2));
  run(0.5f);
  picture("quick_shop");

  tap(showing("使用"));
  ASSERT_TRUE(mentioning("数量不足", 2)) << "the bag has none";
  run(0.5f);
  tap(showing("确认"));
  run(0.5f);
  tap(showing("购买"));
  ASSERT_TRUE(showing("购买成功", 5));
  EXPECT_EQ(playerData<StorageDataManage>()->GetGoodCount(24113), 1);
  tap(showing("使用"));
  ASSERT_TRUE(showing("天赋转换成功！", 5));
  run(0.5f);
  picture("quick_shop_used");
  tap(showing("确认"));
  run(0.5f);
  tap({5, 5});
  run(0.5f);
  EXPECT_FALSE(any<FastShop>()) << "a touch beside it closes it";
}

TEST_P(GameTour, ATapThatClosesASmallWindowPressesNothingBelow) {
  enterCity();
  int presses = 0;
  MenuItem* button = MenuItem::create();
  button->onClick(call(button, [&presses] { ++presses; }));
  button->setContentSize(Director::shared()->getWinSize());
  button->setAnchorPoint(0, 0);
  Menu* menu = Menu::create(std::vector<MenuItem*>{button});
  menu->setTouchPriority(-100);  // over the whole city
  Node* scene = Director::shared()->getRunningScene();
  scene->addChild(menu, 5);

  constexpr int kSword = 61001;
  const struct {
    const char* name;
    std::function<void()> open;
    std::function<Node*()> find;
    bool closesBeside;
  } windows[] = {
      {"quick shop", [] { FastShop::createWithGoodIDVec({24113})->open(); },
       [this] { return any<FastShop>(); }, true},
      {"question", [] { CustomAlertLayer::GetsharedInstance()->AlertShow("?", kAlertAsks); },
       [this] { return any<CustomAlertLayer>(); }, true},
      {"new level", [] { LevelUpPanel::show(5); }, [this] { return any<LevelUpPanel>(); }, true},
      {"goods", [&] { ItemShowLayer::create(24113)->showOnScreen(button); },
       [this] { return any<ItemShowLayer>(); }, false},
      {"equipment", [&] { EquipShowLayer::showCompared({kSword}, false, button); },
       [this] { return any<EquipShowLayer>(); }, false},
      {"bubble",
       [&] {
         gShowPopMessage(scene, "?", {240, 160}, 4, 1);
       },
       [this] { return any<PopupMessageView>(); }, false},
  };
  for (const auto& window : windows) {
    window.open();
    run(1);
    const Node* shown = window.find();
    ASSERT_TRUE(shown) << window.name;
    tap(window.closesBeside ? Vec2{5, 5}
                            : shown->convertToWorldSpace(Rect({}, shown->getContentSize()).middle()));
    run(0.7f);
    EXPECT_FALSE(window.find()) << window.name;
    EXPECT_EQ(presses, 0) << window.name;
  }
  tap(Vec2{5, 5});
  EXPECT_EQ(presses, 1) << "once nothing lies over it";
}
