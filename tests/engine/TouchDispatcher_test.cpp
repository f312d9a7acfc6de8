#include "engine/touch/TouchDispatcher.h"

#include <gmock/gmock.h>

#include "engine/base/NotificationCenter.h"
#include "engine/scene/Layer.h"
#include "tests/support/Stage.h"

using namespace eng;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> heard;

/// Writes down what it hears.
class Hearing : public Layer {
 public:
  ENG_CREATE(Hearing)
  bool init(std::string name, int priority, bool claims = true, bool swallows = true) {
    name_ = std::move(name);
    claims_ = claims;
    takeTouches(priority, swallows);
    return Layer::init();
  }
  bool onTouchBegan(Touch* touch, TouchEvent*) override {
    hear("", touch);
    return claims_;
  }
  void onTouchMoved(Touch* touch, TouchEvent*) override { hear(" moved", touch); }
  void onTouchEnded(Touch* touch, TouchEvent*) override { hear(" ended", touch); }
  void onTouchCancelled(Touch* touch, TouchEvent*) override { hear(" cancelled", touch); }

  /// Runs once, with the next event.
  std::function<void(Touch*)> then;

 private:
  void hear(const char* what, Touch* touch) {
    heard.push_back(name_ + what);
    if (const auto function = std::exchange(then, nullptr)) function(touch);
  }

  std::string name_;
  bool claims_ = true;
};

class TouchTest : public Stage {
 protected:
  TouchTest() { heard.clear(); }
  std::vector<std::string> tapped(Vec2 at = {}) {
    heard.clear();
    down(at);
    auto result = std::exchange(heard, {});
    up(at);
    heard.clear();
    return result;
  }
};

}  // namespace

TEST_F(TouchTest, WhatLiesOnTopHearsFirst) {
  // A screen with a list, and a window with a box over it, all of one priority.
  Hearing *screen = Hearing::create("screen", -128), *window = Hearing::create("window", -128),
          *box = Hearing::create("box", -128, false), *row = Hearing::create("row", -128, false);
  scene()->addChild(screen);
  window->addChild(box);
  scene()->addChild(window);
  EXPECT_THAT(tapped(), ElementsAre("box", "window"));
  window->setTouchEnabled(false);
  window->setTouchEnabled(true);
  EXPECT_THAT(tapped(), ElementsAre("box", "window"));
  screen->addChild(row);  // a late child of what is covered stays covered
  EXPECT_THAT(tapped(), ElementsAre("box", "window"));
  window->setTouchPriority(-127);
  EXPECT_THAT(tapped(), ElementsAre("box", "row", "screen"));
  row->setTouchPriority(-129);
  EXPECT_THAT(tapped(), ElementsAre("row", "box", "screen"));
  scene()->reorderChild(screen, 5);  // only entering counts
  screen->setTouchEnabled(false);
  EXPECT_THAT(tapped(), ElementsAre("row", "box", "window"));
}

TEST_F(TouchTest, AWindowHidesWhatLiesBelow) {
  Layer* window = Layer::create();
  scene()->addChild(Hearing::create("screen", -128));
  scene()->addChild(window);
  window->setTouchEnabled(true);  // hears what nobody swallowed
  EXPECT_THAT(tapped(), ElementsAre("screen"));
  window->takeTouches(-128);
  EXPECT_THAT(tapped(), IsEmpty());
  window->setSwallowTouches(false);
  EXPECT_THAT(tapped(), ElementsAre("screen"));
}

TEST_F(TouchTest, ACoverKeepsTouchesFromAllThatIsDrawnBelow) {
  Hearing *window = Hearing::create("window", -128), *button = Hearing::create("button", -130, false);
  scene()->addChild(Hearing::create("eager", -999));
  scene()->addChild(Hearing::create("notice", -129, false), 5);
  scene()->addChild(window);
  window->addChild(button);
  TouchDispatcher::shared()->cover(window);
  EXPECT_THAT(tapped(), ElementsAre("button", "notice", "window"));
  TouchDispatcher::shared()->dismiss(window);
  EXPECT_THAT(tapped(), ElementsAre("eager"));
  TouchDispatcher::shared()->cover(window);
  window->removeFromParent();
  EXPECT_THAT(tapped(), ElementsAre("eager"));
}

TEST_F(TouchTest, TheSecondOfTwoQuickTapsIsNotHeard) {
  Hearing* button = Hearing::create("button", 0);
  scene()->addChild(button);
  button->then = [](Touch*) { TouchDispatcher::shared()->rest(); };
  EXPECT_THAT(tapped({100, 100}), ElementsAre("button"));
  frame(0.3f);
  EXPECT_THAT(tapped({110, 95}), IsEmpty());
  EXPECT_THAT(tapped({140, 100}), ElementsAre("button")) << "meant for something else";
  frame(0.2f);
  EXPECT_THAT(tapped({100, 100}), ElementsAre("button"));
}

TEST_F(TouchTest, OnlyClaimersHearTheRestAndAThiefTakesItFromThem) {
  Hearing *button = Hearing::create("button", -3, true, false),
          *pages = Hearing::create("pages", -2, true, false), *row = Hearing::create("row", -1, true, false),
          *label = Hearing::create("label", 0, false);
  for (Hearing* h : {label, pages, button, row}) scene()->addChild(h);
  drag({0, 0}, {10, 0});
  EXPECT_THAT(heard, ElementsAre("button", "pages", "row", "label", "button moved", "pages moved",
                                 "row moved", "button ended", "pages ended", "row ended"));
  heard.clear();
  down({0, 0});
  pages->then = [&](Touch* touch) { TouchDispatcher::shared()->steal(touch, pages); };
  heard.clear();
  move({10, 0});
  move({20, 0});
  up({20, 0});
  EXPECT_THAT(heard, ElementsAre("button moved", "pages moved", "button cancelled", "pages cancelled",
                                 "row cancelled", "pages moved", "pages ended"));
}

TEST_F(TouchTest, HandlersComeAndGoWhileATouchIsDelivered) {
  Hearing *closing = Hearing::create("closing", -3, true, false), *removed = Hearing::create("removed", -2),
          *below = Hearing::create("below", -1, true, false);
  for (Hearing* h : {closing, removed, below}) scene()->addChild(h);
  closing->then = [&](Touch*) {
    removed->removeFromParent();
    scene()->addChild(Hearing::create("fresh", -2, true, false));
    closing->removeFromParent();  // destroyed but for this call
    closing = nullptr;
    drainReleasePool();
  };
  down({});
  up({});
  EXPECT_THAT(heard, ElementsAre("closing", "below", "below ended"));
  EXPECT_THAT(tapped(), ElementsAre("fresh", "below"));
  TouchDispatcher::shared()->remove(scene());  // unknown
}

TEST_F(TouchTest, ATapThatClosesAWindowPressesNothingBelow) {
  Hearing* window = Hearing::create("window", -128);
  scene()->addChild(Hearing::create("button", 0));
  scene()->addChild(window);
  window->then = [&](Touch*) {
    window->removeFromParent();
    window = nullptr;
    drainReleasePool();
  };
  tap({});
  EXPECT_THAT(heard, ElementsAre("window"));
}

TEST_F(TouchTest, FingersAreNumberedAndKnowWhereTheyWere) {
  struct Map : Layer {
    void onTouchesBegan(const std::vector<Touch*>& touches, TouchEvent*) override {
      fingers.push_back(touches[0]);
    }
    std::vector<Ref<Touch>> fingers;
  };
  Map* map = eng::create<Map>();
  map->setTouchEnabled(true);
  scene()->addChild(map);
  auto& dispatcher = *TouchDispatcher::shared();
  dispatcher.touchDown(70, {0, 0});
  dispatcher.touchDown(71, {100, 0});
  dispatcher.touchUp(70, {0, 0});
  dispatcher.touchDown(71, {50, 0});  // its end was lost
  dispatcher.touchDown(72, {0, 0});
  std::vector<int> ids;
  for (Touch* touch : map->fingers) ids.push_back(touch->getId());
  EXPECT_THAT(ids, ElementsAre(0, 1, 0, 1));
  Touch* touch = map->fingers[2];
  dispatcher.touchMove(71, {60, 5});
  dispatcher.touchMove(72, {1, 1});
  EXPECT_EQ(touch->getPreviousLocation(), (Vec2{60, 5}));  // it rests while the other moves
  EXPECT_EQ(touch->getStartLocation(), (Vec2{50, 0}));
}

TEST_F(TouchTest, ASceneChangeCancelsOpenTouches) {
  Hearing* button = Hearing::create("button", 0);
  scene()->addChild(button);
  down({});
  button->then = [&](Touch*) { Director::shared()->replaceScene(Node::create()); };
  move({1, 1});
  frame();
  up({1, 1});
  EXPECT_THAT(heard, ElementsAre("button", "button moved", "button cancelled"));
  EXPECT_THAT(tapped(), IsEmpty());
}

TEST_F(TouchTest, OnlyWhatIsShownCanBeTouched) {
  struct Clipping : Node {
    std::optional<Rect> getClipRect() const override { return Rect(0, 0, 100, 100); }
  };
  Node *page = Node::create(), *list = eng::create<Clipping>(), *button = Node::create();
  scene()->addChild(page);
  page->addChild(list);
  list->addChild(button);
  button->setContentSize({50, 50});
  button->setPosition(80, 0);
  button->setOpacity(0);
  EXPECT_TRUE(button->isTouchableAt({90, 10}));
  EXPECT_FALSE(button->isTouchableAt({110, 10}));  // scrolled out
  EXPECT_FALSE(button->isTouchableAt({70, 10}));
  page->setScale(2);
  EXPECT_TRUE(button->isTouchableAt({190, 20}));
  page->setVisible(false);
  EXPECT_FALSE(button->isTouchableAt({190, 20}));
}

TEST_F(TouchTest, AWindowMayCloseItselfInANotification) {
  struct Panel : Layer {
    void refresh() {
      removeFromParent();
      drainReleasePool();
      ++closed;
    }
    int closed = 0;
  };
  Weak<Panel> panel = eng::create<Panel>();
  scene()->addChild(panel);
  NotificationCenter::shared()->observe("REFRESH", call(panel.get(), &Panel::refresh));
  drainReleasePool();
  NotificationCenter::shared()->post("REFRESH");
  EXPECT_EQ(panel, nullptr);
}
