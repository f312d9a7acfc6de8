/*
 * Checks how nodes are placed, ordered, entered, left and timed, and how the Director switches
 * scenes and sizes its window. Logged nodes write their life into the shared events list, and
 * their entering and leaving hooks change the tree in the middle of a walk through it. Stage
 * supplies the running scene, and frame() moves time on, so the order of those calls decides what
 * each counter shows.
 */
#include "engine/scene/Node.h"

#include <gmock/gmock.h>

#include <cmath>

#include "tests/support/BusyWindow.h"
#include "tests/support/Memory.h"
#include "tests/support/Stage.h"

using namespace eng;
using testing::ElementsAre;

namespace {

// Shared by all tests in the file; the NodeTest constructor empties it.
std::vector<std::string> events;

/// Writes down its life.
class Logged : public Node {
 public:
  ENG_CREATE(Logged)
  bool init(std::string name) {
    name_ = std::move(name);
    return true;
  }
  void onEnter() override {
    events.push_back(name_ + " enters");
    // Runs before Node::onEnter, so a hook can add or remove nodes before that call reaches the
    // children.
    if (entering) entering();
    Node::onEnter();
  }
  void onEnterTransitionDidFinish() override {
    events.push_back(name_ + " is in");
    Node::onEnterTransitionDidFinish();
  }
  void onExit() override {
    events.push_back(name_ + " leaves");
    // Runs before Node::onExit, while the node hasn't finished leaving.
    if (leaving) leaving();
    Node::onExit();
  }
  void update(float) override { ++ticks; }

  std::function<void()> entering, leaving;
  int ticks = 0;

 private:
  std::string name_;
};

class NodeTest : public Stage {
 protected:
  NodeTest() { events.clear(); }
};

}  // namespace

TEST_F(NodeTest, TurnsAboutItsAnchor) {
  struct Case {
    const char* name;
    bool counts;
    Vec2 position, scale;
    float rotation;
    Vec2 own, parent;
  };
  // The anchor is the middle, (20, 10). If it doesn't count, the corner sits at (100, 100) and the
  // anchor at (120, 110); doubling about it moves the corner to (80, 90). Clockwise, the point 20
  // right of the anchor ends 20 below it, at (100, 80). Mirroring comes first, so there the same
  // point starts on the left and ends above, at (100, 120).
  const Case cases[] = {
      {"the position places the anchor", true, {100, 100}, {1, 1}, 0, {0, 0}, {80, 90}},
      {"the position places the corner", false, {100, 100}, {1, 1}, 0, {0, 0}, {100, 100}},
      {"grows from its middle all the same", false, {100, 100}, {2, 2}, 0, {0, 0}, {80, 90}},
      {"clockwise", true, {100, 100}, {1, 1}, 90, {40, 10}, {100, 80}},
      {"mirrored, then turned", true, {100, 100}, {-1, 1}, 90, {40, 10}, {100, 120}},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    Node* node = Node::create();
    node->setContentSize({40, 20});
    node->setAnchorPoint(0.5f, 0.5f);
    node->setAnchorCountsForPosition(c.counts);
    node->setPosition(c.position);
    node->setScale(c.scale.x, c.scale.y);
    node->setRotation(c.rotation);
    scene()->addChild(node);
    const Vec2 world = node->convertToWorldSpace(c.own), back = node->convertToNodeSpace(c.parent);
    EXPECT_NEAR(world.x, c.parent.x, 1e-3);
    EXPECT_NEAR(world.y, c.parent.y, 1e-3);
    EXPECT_NEAR(back.x, c.own.x, 1e-3);
    EXPECT_NEAR(back.y, c.own.y, 1e-3);
  }
}

TEST_F(NodeTest, WhatHasNoSizeIsNotHit) {
  // Neither scale can be undone. The node sits at the origin, so a conversion that simply answered
  // (0, 0) would count as a hit.
  for (const float scale : {0.f, std::nanf("")}) {
    Node* node = Node::create();
    node->setContentSize({40, 20});
    node->setScale(scale);
    scene()->addChild(node);
    EXPECT_FALSE(node->isTouchableAt({0, 0}));
    EXPECT_FALSE(Rect({}, node->getContentSize()).contains(node->convertToNodeSpace({0, 0})));
  }
}

TEST_F(NodeTest, ChildrenAreOrderedByZThenByAdding) {
  Node* nodes[5];
  for (Node*& node : nodes) node = Node::create();
  auto [map, screen, below, top, last] = nodes;
  scene()->addChild(map, 10);
  scene()->addChild(screen, 10);
  scene()->addChild(below, -1);
  scene()->addChild(top, 11);
  scene()->addChild(last);
  const auto order = [&] {
    std::vector<Node*> result;
    for (Node* child : scene()->getChildren()) result.push_back(child);
    return result;
  };
  // Last was added without a z and sorts as 0, between -1 and 10.
  EXPECT_THAT(order(), ElementsAre(below, last, map, screen, top));
  scene()->reorderChild(map, 10);  // counts as newly added
  last->setZOrder(12);
  EXPECT_THAT(order(), ElementsAre(below, screen, map, top, last));
  // Removes children while walking over them, which the list has to allow.
  for (Node* child : scene()->getChildren()) child->removeFromParent();
  EXPECT_TRUE(scene()->getChildren().empty());
}

TEST_F(NodeTest, EntersBeforeItsChildrenAndIsInOnceAllHaveEntered) {
  Logged *window = Logged::create("window"), *button = Logged::create("button"),
         *late = Logged::create("late"), *shy = Logged::create("shy");
  window->addChild(button);
  // Late joins before the window's children are entered, so it still enters with them, in its turn
  // after shy.
  window->entering = [&] { window->addChild(late); };
  shy->entering = [&] { shy->removeFromParent(); };
  window->addChild(shy);
  scene()->addChild(window);
  // The whole tree enters first, and only then does anyone hear that it is in. Shy has left by
  // then and isn't told.
  EXPECT_THAT(events, ElementsAre("window enters", "button enters", "shy enters", "shy leaves", "late enters",
                                  "window is in", "button is in", "late is in"));
  EXPECT_FALSE(shy->isRunning());

  events.clear();
  button->leaving = [&] { button->removeFromParent(); };
  // Both hooks remove a node that is already leaving; each must still leave just once.
  window->leaving = [&] { window->removeFromParent(); };
  window->removeFromParent();
  EXPECT_THAT(events, ElementsAre("window leaves", "button leaves", "late leaves"));
  EXPECT_EQ(button->getParent(), nullptr);
}

TEST_F(NodeTest, WhatLeavesOrClosesItsWindowOnTheWayStaysWhole) {
  Logged *window = Logged::create("window"), *page = Logged::create("page"), *late = Logged::create("late"),
         *other = Logged::create("other");
  window->addChild(page);
  window->addChild(late);
  page->entering = [&] { window->removeFromParent(); };
  scene()->addChild(window);
  // The window closes while its first child is entering, so late never enters and nobody is told
  // that it is in.
  EXPECT_THAT(events, ElementsAre("window enters", "page enters", "window leaves", "page leaves"));
  EXPECT_FALSE(page->isRunning());

  // A page that goes to another window as it leaves its own.
  page->entering = nullptr;
  scene()->addChild(window);
  scene()->addChild(other);
  // Page finds a new parent in the middle of the window's exit, and must end up running there
  // without staying in the old list.
  page->leaving = [&] { other->addChild(page); };
  window->removeFromParent();
  EXPECT_EQ(page->getParent(), other);
  EXPECT_TRUE(page->isRunning());
  EXPECT_EQ(window->getChildren().size(), 1u);
  // The hook refers to local variables, so it must be gone before the scene is taken down after
  // this test.
  page->leaving = nullptr;
}

TEST_F(NodeTest, AddingMovesWithoutCleanUp) {
  const Ref<Logged> bubble = Logged::create("bubble"), other = Logged::create("other");
  int calls = 0;
  scene()->addChild(bubble);
  scene()->addChild(other);
  bubble->scheduleUpdate();
  bubble->runAction(sequence(delay(1), call(bubble.get(), [&] { ++calls; })));
  frame(0.5f);
  other->addChild(bubble);
  EXPECT_EQ(bubble->getParent(), other);
  EXPECT_EQ(scene()->getChildren().size(), 1u);
  // Two halves complete the delay of 1, so moving to another parent neither restarted nor dropped
  // the action.
  frame(0.5f);
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(bubble->ticks, 2);

  scene()->removeAllChildren();  // cleans up the whole subtree
  scene()->addChild(other);
  frame(0.5f);
  // Back on the scene within other, bubble no longer ticks, because the clean-up ended its update.
  EXPECT_EQ(bubble->ticks, 2);
  bubble->removeFromParent();
  bubble->removeFromParent();  // nothing to do
  bubble->addChild(other);
  other->addChild(bubble);  // refused: it would be its own descendant
  EXPECT_EQ(bubble->getParent(), nullptr);
}

TEST_F(NodeTest, TimeStandsStillOffTheScene) {
  const Ref<Logged> popup = Logged::create("popup");
  int own = 0, global = 0, action = 0;
  const auto count = [&](int& counter) { return call(popup.get(), [&counter] { ++counter; }); };
  popup->schedule(count(own), 1);
  Scheduler::shared()->schedule(count(global), 1);
  popup->runAction(sequence(delay(1), count(action)));
  // The popup hasn't entered yet, so its own timer and its action wait, while the one given
  // straight to the Scheduler runs.
  frame(1);
  EXPECT_THAT((std::array{own, global, action}), ElementsAre(0, 1, 0));
  scene()->addChild(popup);
  popup->setVisible(false);  // time goes on for what isn't seen
  frame(0.75f);
  // Passing false keeps timers and actions for the return. Once the popup has left, even the
  // Scheduler's timer stands still, so frame(5) adds nothing.
  popup->removeFromParent(false);
  frame(5);
  EXPECT_THAT((std::array{own, global, action}), ElementsAre(0, 1, 0));
  scene()->addChild(popup);
  frame(0.25f);
  // 0.75 before leaving and 0.25 after returning make the full second for all three.
  EXPECT_THAT((std::array{own, global, action}), ElementsAre(1, 2, 1));
}

TEST_F(NodeTest, KeptChildrenOutliveTheirScene) {
  Ref<Logged> strip = Logged::create("strip");
  scene()->addChild(strip);
  strip->scheduleUpdate();
  Node* next = Node::create();
  Director::shared()->replaceScene(next);
  EXPECT_EQ(scene(), next);  // overlays started now belong to the new scene
  Node* busy = Node::create();
  scene()->addChild(busy);
  // The switch itself waits for the next frame: until then the old scene runs on, though scene()
  // already answers with the new one.
  EXPECT_TRUE(strip->isRunning());
  EXPECT_FALSE(busy->isRunning());
  frame();
  EXPECT_EQ(strip->getParent(), nullptr);
  EXPECT_FALSE(strip->isRunning());
  EXPECT_TRUE(busy->isRunning());
  scene()->addChild(strip);
  frame();
  EXPECT_EQ(strip->ticks, 1);
}

TEST_F(NodeTest, ClosedWindowsLeaveNothingBehind) {
  // Lets anything that is set up once be allocated before measuring; the 50 rounds after that must
  // leave the total exactly the same.
  for (int i = 0; i < 5; ++i) BusyWindow::openAndClose();
  const size_t before = allocatedBytes();
  for (int i = 0; i < 50; ++i) BusyWindow::openAndClose();
  EXPECT_EQ(allocatedBytes(), before);
}

TEST(Director, TheWindowFollowsTheFrame) {
  struct Case {
    int width, height;
    Size size;
  };
  // The frame is divided by the smaller of width / 480 and height / 320, so at least 480 by 320
  // always fits. For 1280 by 720 that is 2.25, giving 568.89 by 320; for 640 by 960 it is 1.33,
  // giving 480 by 720.
  for (const Case& c : {Case{960, 640, {480, 320}}, Case{1024, 768, {480, 360}},
                        Case{1280, 720, {568.8889f, 320}}, Case{640, 960, {480, 720}}}) {
    Director::shared()->setFrameSize(c.width, c.height);
    EXPECT_FLOAT_EQ(Director::shared()->getWinSize().width, c.size.width);
    EXPECT_FLOAT_EQ(Director::shared()->getWinSize().height, c.size.height);
  }
  // Stays 2 although the last frame was only 1.33 times the window.
  EXPECT_EQ(Director::shared()->getContentScaleFactor(), 2);
  // The Director is shared, so later tests get the usual frame back.
  Director::shared()->setFrameSize(960, 640);
}
