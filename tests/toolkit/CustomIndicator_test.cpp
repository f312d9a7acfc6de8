/*
 * Checks when the shared busy indicator comes and goes: by a stop, by time, with the windows or
 * the scene it waits for, and together with the loading screen. A test starts it in one of several
 * ways, moves the clock with frame() and looks for its node with isBusy(). As the indicator is
 * shared, one left running could reach into the next test, so the fixture stops it at the end.
 */
#include "GameLayer/GeneralLayer/CustomIndicator.h"

#include "GameClass/DefineModule/Request.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/LoadingLayer.h"
#include "tests/toolkit/Screen.h"

using namespace eng;

namespace {

constexpr Vec2 kAnywhere{5, 5};

class Waiting : public Screen {
 protected:
  ~Waiting() override { busy()->StopRunning(); }
  static CustomIndicator* busy() { return CustomIndicator::sharedInstance(); }
  static bool isBusy() {
    return find<IndicatorManager>([](auto*) { return true; }) != nullptr;
  }
  static bool showsFrame(const char* name) {
    return find<Sprite>([frame = SpriteFrameCache::shared()->find(name)](const Sprite* sprite) {
      return sprite->getDisplayFrame() == frame;
    });
  }
};

}  // namespace

// Starts are not counted: one stop ends three of them. While it runs, the press on the alert below
// has no effect, and after the stop the same press closes the alert. One stop too many does no
// harm, as the tap at the end reaches the scene.
TEST_F(Waiting, EndsWithOneStop) {
  for (int i = 0; i < 3; ++i) busy()->StartRunningWithoutText();
  CustomAlertLayer::GetsharedInstance()->AlertShow("Covered", kAlertTells);
  frame(1);
  press("确认");
  frame(1);
  EXPECT_TRUE(shows("Covered"));
  busy()->StopRunning();
  EXPECT_FALSE(isBusy());
  press("确认");
  frame(1);
  EXPECT_FALSE(shows("Covered"));
  busy()->StopRunning();
  tap(kAnywhere);
  EXPECT_EQ(reachedBelow(), 1);
}

// A new start begins the 30 seconds anew. After 58 s in all only 29 have passed since the second
// start, so it still runs; two more make 31 and end it.
TEST_F(Waiting, EndsThirtySecondsAfterTheLastStart) {
  busy()->StartRunningWithoutText();
  frame(29);
  busy()->StartRunningWithoutText();
  frame(29);
  EXPECT_TRUE(isBusy());
  frame(2);
  EXPECT_FALSE(isBusy());
}

// Waiting for the host has no time limit, and a plain start in the meantime doesn't bring the
// limit back. Only after a stop does the next plain start end by itself, here within 31 s.
TEST_F(Waiting, ForTheHostTakesAsLongAsItTakes) {
  busy()->StartRunningForHost();
  frame(1000);
  busy()->StartRunningWithoutText();
  frame(1000);
  EXPECT_TRUE(isBusy());
  busy()->StopRunning();
  busy()->StartRunningWithoutText();
  frame(31);
  frame();
  EXPECT_FALSE(isBusy());
}

// A request that can't be sent returns false and must not start the indicator, as no answer would
// come to end it.
TEST_F(Waiting, IsForRequestsThatWentOut) {
  EXPECT_FALSE(ask(0x1010, 12)) << "there is no connection";
  EXPECT_FALSE(isBusy());
}

// Each window that waits counts for itself, so the indicator outlives the first and goes with the
// second. A plain start belongs to no window: when the third one goes, the indicator stays for the
// request.
TEST_F(Waiting, EndsWithTheLastWindowThatWaits) {
  const auto open = [] {
    Node* window = Node::create();
    Director::shared()->getRunningScene()->addChild(window);
    return window;
  };
  Node *first = open(), *second = open();
  busy()->StartRunningFor(first);
  busy()->StartRunningFor(second);
  first->removeFromParent();
  frame();
  EXPECT_TRUE(isBusy());
  second->removeFromParent();
  frame();
  EXPECT_FALSE(isBusy());

  Node* third = open();
  busy()->StartRunningFor(third);
  busy()->StartRunningWithoutText();  // a request
  third->removeFromParent();
  frame();
  EXPECT_TRUE(isBusy());
}

TEST_F(Waiting, EndsWithItsScene) {
  busy()->StartRunningWithoutText();
  Director::shared()->replaceScene(Node::create());
  frame();
  EXPECT_FALSE(isBusy());
  busy()->StartRunningWithoutText();
  EXPECT_TRUE(isBusy());

  // Started for the scene that waits, it doesn't go with the old one.
  Director::shared()->replaceScene(Node::create());
  busy()->StartRunningWithoutText();
  frame();
  frame();
  EXPECT_TRUE(isBusy());
}

// If it already runs, a start with text adds the picture but drops the text. After a stop the same
// call shows its text, and SetLabelText() changes that while it runs.
TEST_F(Waiting, ShowsTheLoadingLookOnTopOfThePlainOne) {
  busy()->StartRunningWithoutText();
  EXPECT_FALSE(showsFrame("gametitle_dwpq.png"));
  busy()->StartRunningWithTextAndBackGround("Not shown: it runs already");
  EXPECT_TRUE(showsFrame("gametitle_dwpq.png"));
  EXPECT_FALSE(shows("Not shown: it runs already"));
  busy()->StopRunning();
  busy()->StartRunningWithTextAndBackGround("Going home");
  EXPECT_TRUE(shows("Going home"));
  busy()->SetLabelText("Nearly there");
  EXPECT_TRUE(shows("Nearly there"));
}

TEST_F(Waiting, WithTheLoadingScreenBlocksAllButAlerts) {
  LoadingLayer* loading = LoadingLayer::create();
  scene()->addChild(loading, 10, LoadingLayer::kTag);
  EXPECT_EQ(LoadingLayer::current(), loading);
  // This is twice the limit of a plain start.
  frame(60);
  tap(kAnywhere);
  EXPECT_EQ(reachedBelow(), 0);
  CustomAlertLayer::GetsharedInstance()->AlertShow("Above it", kAlertTells);
  frame(1);
  press("确认");
  frame(1);
  EXPECT_FALSE(shows("Above it"));
  EXPECT_TRUE(isBusy()) << "its own picture has no time limit";
}

// One percent is 3.4 points of a bar 340 points wide, so 10 gives 34. Values beyond the ends are
// held there, 150 at 340 and -5 at 0, and a bar without width is hidden.
TEST_F(Waiting, ShowsTheProgress) {
  LoadingLayer* loading = LoadingLayer::create();
  const auto* bar = loading->getChildByTag<NineSlice>(5);
  for (const auto& [percent, width] :
       {std::pair{0, 0.f}, {10, 34.f}, {100, 340.f}, {150, 340.f}, {-5, 0.f}}) {
    loading->setProgress(percent);
    EXPECT_EQ(bar->isVisible(), width > 0);
    EXPECT_EQ(bar->getPreferredSize(), (Size{width, 23}));
  }
}
