/*
 * Walks through the ways the game answers a player: question and message alerts, the busy
 * indicator, a fly-up message and the loading layer, with pictures taken on the way. Shop supplies
 * a window whose Buy button leads through ask to buy, so confirming one alert raises the next. The
 * test drives it by taps and uses the same button to check that an alert or the indicator keeps
 * touches from what lies beneath. The stages share one scene, so each alert and indicator is
 * dismissed before the next stage starts.
 */
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/CustomIndicator.h"
#include "GameLayer/GeneralLayer/FlyUpMessageLayer.h"
#include "GameLayer/GeneralLayer/LoadingLayer.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameResourceModule.h"
#include "engine/engine.h"
#include "tests/tour/Tour.h"

using namespace eng;

namespace {

/// A window over the city's ground that asks, tells and lets the player wait.
class Shop : public Layer {
 public:
  ENG_CREATE(Shop)
  bool init() override {
    if (!Layer::init()) return false;
    const Size window = getContentSize();
    Sprite* ground = Sprite::createWithFile("MainCityMap/map_bg.pvr.ccz");
    ground->setPosition(window.width / 2, window.height / 2);
    addChild(ground);

    NineSlice* frame = NineSlice::createWithFile("info_bg.png");
    frame->setPreferredSize({340, 200});
    frame->setPosition(window.width / 2, window.height / 2);
    addChild(frame);
    // Cell centres stand 73 apart, at x 60, 133, 206 and 279 in a frame 340 wide. The array below
    // has one goods id per pass, so a larger bound needs more ids.
    for (int i = 0; i < 4; ++i) {
      Sprite* cell = Sprite::createWithFrameName(GetGoodsBGImg(0));
      cell->setPosition(60 + 73.f * float(i), 130);
      frame->addChild(cell);
      Sprite* goods = GetSpriteById(std::array{5001, 5002, 5006, 5303}[i]);
      goods->setPosition(Rect({}, cell->getContentSize()).middle());
      cell->addChild(goods);
    }
    buy_ = ControlButton::create("Buy", "HYb1gj", 14.f);
    buy_->setBackgroundFrameForState(SpriteFrameCache::shared()->find("btn_null.png"), ControlState::Normal);
    UseBMFontForControlButton(buy_, "font_chn_20.fnt");
    buy_->setPreferredSize({100, 34});
    buy_->setPosition(170, 50);
    buy_->onClick(call(this, &Shop::ask));
    frame->addChild(buy_);

    ControlButton* close = ControlButton::create();
    close->setPreferredSize(SpriteFrameCache::shared()->find("close.png")->getOriginalSize());
    close->setPosition(325, 185);
    close->setName("close");
    // Removes the frame, and with it the buttons it holds; the test takes the disappearance of Buy
    // as proof that the window has closed.
    close->onClick(call(this, [frame] { SetExitAcimationAndRemoveNode(frame); }));
    RepairCloseButton(close);
    frame->addChild(close);
    SetPopAnimation(frame, 0.3f, true);
    return true;
  }

  void ask() {
    CustomAlertLayer::GetsharedInstance()->AlertShow("确定要花费100钻石购买吗？", kAlertAsks,
                                                     call(this, &Shop::buy));
  }
  void buy() {
    CustomAlertLayer::GetsharedInstance()->AlertShow(
        "购买成功。物品已经放入背包，可以在背包里使用；装备和宝石请到铁匠铺查看，资源会直接加到城市里。",
        kAlertTells);
  }

 private:
  Ref<ControlButton> buy_;
};

}  // namespace

TEST_P(Tour, Feedback) {
  // Comes before Shop::create, whose init already asks for goods pictures and cached frames.
  GameResourceModule::SharedIntance()->InitModule();
  show(Shop::create());
  run(0.5f);

  tap(showing("Buy"));
  run(0.5f);
  picture("alert_question");
  tap(showing("取消"));
  run(0.5f);
  EXPECT_FALSE(any<CustomAlertLayer>());
  tap(showing("Buy"));
  run(0.5f);
  // Pressed and held instead of tapped, so that the picture catches the button while it is down.
  touch(showing("确认")->convertToWorldSpaceAR({}));
  run(0.1f);
  picture("alert_pressed");
  letGo();
  run(0.5f);
  picture("alert_message");
  tap(showing("Buy"));  // it is covered
  // Had the tap on Buy got through, ask would have raised a question, and confirming that would
  // run buy and leave an alert open for the check below.
  tap(showing("确认"));
  run(0.5f);
  EXPECT_FALSE(any<CustomAlertLayer>());

  CustomIndicator::sharedInstance()->StartRunningWithoutText();
  run(0.55f);
  picture("busy");
  // While the indicator runs, this tap must not reach ask, so no alert may appear.
  tap(showing("Buy"));
  EXPECT_FALSE(any<CustomAlertLayer>());
  CustomIndicator::sharedInstance()->StopRunning();
  CustomIndicator::sharedInstance()->StartRunningWithTextAndBackGround("加载数据中");
  run(0.35f);
  picture("busy_loading");
  CustomIndicator::sharedInstance()->StopRunning();

  FlyUpMessageLayer::GetsharedInstance()->setMessage("领取成功，获得黄金1000");
  run(0.15f);
  picture("toast");
  run(0.6f);

  tap(named("close"));
  run(0.15f);
  picture("window_closing");
  run(0.3f);
  EXPECT_FALSE(showing("Buy"));

  LoadingLayer* loading = LoadingLayer::create();
  Director::shared()->getRunningScene()->addChild(loading, 10, LoadingLayer::kTag);
  loading->setMessage("下载更新包1/3(40%)");
  loading->setProgress(40);
  run(0.3f);
  picture("loading");
  // The alert has to come up above the loading layer and still take the tap that closes it.
  CustomAlertLayer::GetsharedInstance()->AlertShow("连接网络失败,请检查你的网络状况", kAlertTells);
  run(0.5f);
  picture("loading_alert");
  tap(showing("确认"));
  run(0.5f);
  EXPECT_FALSE(any<CustomAlertLayer>());
}
