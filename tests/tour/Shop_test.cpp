/*
 * Plays buying and using goods, paying for diamonds, VIP and the settings, by taps on the game's
 * own windows and with checks of the data behind them. Several tests order the player they need
 * before entering the city, since amounts such as diamonds decide the answers. The paying tests
 * put the game beside a Java host whose store can cancel or fail to reach the server, and restart
 * the game to see what was kept.
 */
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/TDataType.h"
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameClass/SubModule/VIPModule/VIPManager.h"
#include "GameConfig.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/PopupMessageView.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/BagLayer/ItemShowLayer.h"
#include "GameLayer/LayerModule/EquipShowLayer/EquipShowLayer.h"
#include "GameLayer/LayerModule/MainCityLayer/LevelUpPanel.h"
#include "GameLayer/LayerModule/ShopLayer/FastShop.h"
#include "GameLayer/LayerModule/ShopLayer/ShopLayer.h"
#include "engine/base/NotificationCenter.h"
#include "engine/scene/Director.h"
#include "tests/support/JavaHost.h"
#include "tests/tour/GameTour.h"

using namespace eng;

TEST_P(GameTour, QuickShop) {
  enterCity();
  FastShop::createWithGoodIDVec({24113, 20104, 22001, 24108})->open();
  ASSERT_TRUE(showing("使用", 2));
  run(0.5f);
  picture("quick_shop");

  // Used before it is bought, so the game must refuse; then one piece is bought and put to use.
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
  // A button over the whole screen that counts the taps reaching it; a window that lets its
  // closing tap through would press it.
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
    // Asked anew after the tap, because a pointer kept from before could belong to a closed
    // window.
    std::function<Node*()> find;
    // Whether the tap goes to the left edge, beside the window, or to its middle.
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
    tap(window.closesBeside ? Vec2{5, 160}
                            : shown->convertToWorldSpace(Rect({}, shown->getContentSize()).middle()));
    run(0.7f);
    EXPECT_FALSE(window.find()) << window.name;
    EXPECT_EQ(presses, 0) << window.name;
  }
  // The counterpart: without it, a button that cannot be pressed at all would pass the checks
  // above.
  tap(Vec2{5, 160});
  EXPECT_EQ(presses, 1) << "once nothing lies over it";
}

TEST_P(GameLook, Shop) {
  enterCity();
  run(0.5f);
  tap(tagged<MenuItem>(12));
  see("装备相关");
  run(0.5f);
  picture("shop");
  for (const char* category : {"内政", "资源", "战争", "装备相关"}) {
    tap(see(category));
    run(0.5f);
    picture(std::string("shop_") + category);
    tap(named("m_backBtn"));
    run(0.1f);
  }
  tap(see("内政"));
  run(0.5f);
  tap(named("m_goodInfoBtn"));
  see("当前已拥有0个");
  run(0.5f);
  picture("shop_turned");
  tap(named("m_buyGoodBtn"));
  see("购买数量");
  run(0.5f);
  picture("shop_buy");
  tap(named("close"));
  run(0.5f);
  tap(named("m_backBtn"));
  tap(see("钻石"));
  see("￥648.00");
  run(0.5f);
  picture("shop_diamonds");
}

class ShopTour : public GameTour {
 protected:
  static int held(int goods) { return playerData<StorageDataManage>()->GetGoodCount(goods); }
  static int diamonds() { return int(playerData<PlayerSceneData>()->GetModuleProperty(Property::Diamonds)); }
  // The pauses let the box finish opening before the tap and closing after it.
  void answerAlert() {
    run(0.5f);
    tap(see("确认"));
    run(0.5f);
  }
};
INSTANTIATE_TEST_SUITE_P(Window, ShopTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);

TEST_P(ShopTour, ThreePiecesAreBoughtAndWhatCannotBeIsToldInItsOrder) {
  order("world", R"({"newPlayer": {"city": {"5006": 1000}}})");
  enterCity();
  run(0.5f);
  tap(tagged<MenuItem>(12));
  run(0.5f);
  tap(see("内政"));
  run(0.5f);
  Node* buy = named("m_buyGoodBtn");
  drag(buy, {-60, 0});
  run(0.5f);
  EXPECT_FALSE(showing("购买数量:")) << "a drag buys nothing";
  tap(named("m_buyGoodBtn"));
  run(0.5f);
  see("购买<");

  EditBox* box = any<EditBox>();
  // One case per answer: no number, nothing, too many, too dear. 9999 is also beyond his 1000
  // diamonds but is refused for its size; 900 at 200 apiece cost 180000 and fail on the price.
  const struct {
    const char *typed, *answer;
  } cases[] = {{"12a", "输入数量必须为数字"},
               {"0", "请选择要购买数量"},
               {"9999", "选择的购买数量过大"},
               {"900", "钻石不足"}};
  for (const auto& [typed, answer] : cases) {
    tap(box);
    // Four strokes empty the box, as no text typed here is longer than 4 characters.
    for (int i = 0; i < 4; ++i) press(SDLK_BACKSPACE);
    type(typed);
    press(SDLK_RETURN);
    tap(named("m_buyBtn"));
    EXPECT_TRUE(mentioning(answer, 2)) << typed;
    answerAlert();
  }
  tap(box);
  for (int i = 0; i < 4; ++i) press(SDLK_BACKSPACE);
  type("3");
  // 3 * 200, shown before the return key is pressed.
  EXPECT_TRUE(showing("600")) << "who buys at once knows the price";
  press(SDLK_RETURN);
  const int before = diamonds();
  tap(named("m_buyBtn"));
  see("购买成功");
  waitUntilFree();
  EXPECT_LT(diamonds(), before);
  run(0.6f);
  tap(named("close"));
  run(0.6f);
  tap(named("m_goodInfoBtn"));
  see("当前已拥有3个");
  tap(named("m_goodDescBtn"));
  run(0.5f);
  EXPECT_FALSE(mentioning("当前已拥有3个"));
}

/// The game inside the Java host, whose store reports to the server of the tour.
class PayingTour : public ShopTour {
 protected:
  void SetUp() override {
    ShopTour::SetUp();
    host_.setWebHost(GameConfig::shared().webHost());
  }
  void openSpeedUp() {
    // Asks for the buttons of building 3 directly, so the test need not find it on the map.
    NotificationCenter::shared()->post("CREATE_BTN_LIST", TDataType<int>::create(3));
    run(0.5f);
    tap(see("加速"));
    see("确定加速吗");
    run(0.5f);
    tap(named("m_pButtonSpeedUp"));
  }
  JavaHost host_;
};
INSTANTIATE_TEST_SUITE_P(Window, PayingTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);

// He begins with 0 diamonds while building 3 goes from level 3 to 4. Hurrying it fails first and
// leads to the store; once the store is closed, the question beneath is still there and the same
// button works.
TEST_P(PayingTour, WhoLacksDiamondsBuysThemAndSpeedsUp) {
  order("world", R"({"newPlayer": {
    "city": {"5001": 10000, "5002": 20000, "5006": 0},
    "buildings": [{"serial": 1, "type": 1001, "x": 12, "y": 12, "level": 4},
                  {"serial": 2, "type": 1002, "x": 4, "y": 24, "level": 1},
                  {"serial": 3, "type": 1006, "x": 8, "y": 8, "level": 3}]}})");
  enterCity();
  run(0.5f);
  NotificationCenter::shared()->post("CREATE_BTN_LIST", TDataType<int>::create(3));
  run(0.5f);
  tap(see("升级"));
  run(0.5f);
  tap(see("6000"));
  waitUntilFree();
  run(0.5f);

  openSpeedUp();
  see("钻石不足，是否充值？");
  answerAlert();
  tap(see("￥128.00"));
  see("充值成功", 10);
  answerAlert();
  EXPECT_EQ(diamonds(), 1400) << "with the bonus";
  see("1400");
  picture("diamonds_bought");

  host_.set("payment = cancel");
  tap(see("￥128.00"));
  waitUntilFree();
  host_.set("");
  // The store takes the payment but cannot report it, so the game says that it is paid while the
  // diamonds stay at 1400.
  host_.setWebHost("127.0.0.1:1");  // nobody is there
  run(0.5f);                        // a quick tap would buy nothing
  tap(see("￥128.00"));
  see("充值已支付");
  run(0.5f);
  picture("payment_unanswered");
  answerAlert();
  EXPECT_EQ(diamonds(), 1400);

  tap(named("close"));
  run(0.6f);
  tap(named("m_pButtonSpeedUp"));
  EXPECT_TRUE(waitFor([] { return playerData<PlayerSceneData>()->GetCityBuildInfo(0, 3)->level == 4; }));
  // Read after the hurry was paid for. The payment left open must then add exactly one more 1400,
  // and the cancelled one nothing.
  const int left = diamonds();
  // Has to be reachable before the restart, because the open payment is reported at the start.
  host_.setWebHost(GameConfig::shared().webHost());
  restart();
  enterCity();
  EXPECT_TRUE(waitFor([&] { return diamonds() == left + 1400; })) << "the game's start reports it again";
}

TEST_P(PayingTour, APaymentThatOutlivesItsConnectionIsCreditedOnce) {
  host_.set("store-seconds = 2");
  enterCity();
  run(0.5f);
  ShopLayer::openDiamonds();
  see("￥6.00");
  order("misbehave?cut=0&times=1");  // what the server says of the payment is lost
  tap(see("￥6.00"));
  EXPECT_TRUE(waitFor([] { return diamonds() == 560; }, 30));
  waitUntilFree();
  // Time in which a second credit would show; the amount must stay at 560.
  run(5);
  EXPECT_EQ(diamonds(), 560);
}

TEST_P(GameLook, Vip) {
  // Seconds since 1970, 20 days from now; a fixed date would run out one day.
  const std::string end = std::to_string(time(nullptr) + 20 * 24 * 3600);
  order("world", R"({"newPlayer": {"vip": {"points": 350, "end": )" + end + "}}}");
  enterCity();
  run(0.5f);
  tap(tagged<ControlButton>(5));
  see("领取奖励");
  run(0.5f);
  picture("vip");
}

TEST_P(ShopTour, AVipCardBringsSpeedAGiftAndItsEnd) {
  enterCity();
  run(0.5f);
  tap(tagged<ControlButton>(5));
  see("未开通");
  run(0.5f);
  picture("vip_none");
  tap(see("开通VIP"));
  run(0.5f);
  tap(see("购买"));
  see("购买成功");
  waitUntilFree();
  run(0.6f);
  tap(see("使用"));
  EXPECT_TRUE(waitFor(
      [] { return playerData<VIPManager>()->IsVIP(GeneralDataManage::sharedInstance()->GetPlayID()); }));
  run(0.6f);
  tap({5, 5});
  run(0.6f);
  see("领取奖励");
  tap(see("领取奖励"));
  EXPECT_TRUE(waitFor([] { return held(25110) == 1; }));
  int bonus = 0;
  // Holds while VIP is on; the same question is asked again after the end and must fail.
  EXPECT_TRUE(playerData<VIPManager>()->GetVipBonusData(VIP_BuildingSpeed, bonus));

  // Five seconds past seven days, 604805 in total, so that the card has ended.
  skip(7 * 24 * 3600 + 5);
  see("已到期", 10);
  run(0.5f);
  picture("vip_over");
  EXPECT_FALSE(playerData<VIPManager>()->GetVipBonusData(VIP_BuildingSpeed, bonus));
}

TEST_P(GameLook, Settings) {
  enterCity();
  run(0.5f);
  tap(tagged<ControlButton>(8));
  see("音效");
  run(0.5f);
  picture("settings");
}

TEST_P(PayingTour, SettingsStayAndTheAccountIsBoundFromThere) {
  const auto isOn = [](const char* name) {
    return CGameRecordModule::SharedIntance()->GetGameSetIntValue(name);
  };
  const auto press = [this](const char* title) {
    // The tap goes 30 above the title, where its button is.
    tap(see(title)->convertToWorldSpaceAR({}) + Vec2{0, 30});
    run(0.3f);
  };
  enterCity();
  run(0.5f);
  tap(tagged<ControlButton>(8));
  run(0.5f);
  press("音效");
  press("音乐");
  picture("settings_off");
  // Both must be off: the OR is true as soon as one is still on.
  EXPECT_FALSE(isOn("SoundEffect") || isOn("Music"));
  restart();
  enterCity();
  run(0.5f);
  // Read after a new start, so the choice was stored and not just held in memory.
  EXPECT_FALSE(isOn("SoundEffect") || isOn("Music"));
  tap(tagged<ControlButton>(8));
  run(0.5f);
  press("音乐");
  EXPECT_TRUE(isOn("Music"));

  // A browser of the test's own: a shell script that writes its first argument to a file the test
  // can read.
  const std::string seen = folder_.path() + "page";
  folder_.put("browser", "#!/bin/sh\necho \"$1\" > " + seen + "\n");
  std::filesystem::permissions(folder_.path() + "browser", std::filesystem::perms::owner_all);
  host_.set("browser = " + folder_.path() + "browser");
  for (const auto& [title, part] : {std::pair{"帮助", "#help"}, {"反馈", "#feedback"}}) {
    press(title);
    // Polled because the script runs as a process of its own. The part is copied by an init
    // capture, since before C++20 a lambda cannot capture a structured binding by name.
    EXPECT_TRUE(waitFor([&, part = std::string(part)] {
      return folder_.content("page").find(part) != std::string::npos;
    })) << title;
  }
  // Two ways to fail: a program that starts and returns an error, and one that cannot be started.
  for (const char* browser : {"false", "no such program"}) {
    host_.set(std::string("browser = ") + browser);
    press("帮助");
    see("没有可用的浏览器");
    run(0.5f);
    picture("no_browser");
    tap(see("确认"));
    run(0.5f);
  }
  press("账号");
  see("账号绑定");
}
