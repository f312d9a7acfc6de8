/*
 * Steps time by hand and checks what actions make of a node. The tests give actions to a node,
 * call `frame` with a chosen number of seconds, and compare the node's values or the order of
 * logged calls. Handing over an action runs nothing yet; its first step comes with the next
 * `frame`. Seconds add up over the frames, so how they are split is part of what is checked.
 */
#include "engine/action/Action.h"

#include <gmock/gmock.h>

#include <cmath>

#include "engine/graphics/Sprite.h"
#include "tests/support/Stage.h"

using namespace eng;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class ActionTest : public Stage {
 protected:
  ActionTest() { scene()->addChild(node); }
  // The step takes no time and writes its word when an update reaches it, so `log` holds the order
  // in which steps ran.
  Action* note(std::string what) {
    return callAction(call(node.get(), [this, what] { log.push_back(what); }));
  }

  const Ref<Node> node = Node::create();
  std::vector<std::string> log;
};

}  // namespace

TEST_F(ActionTest, EndsExactlyWhereTold) {
  struct Case {
    const char* name;
    std::function<Action*()> make;
    std::function<float(const Node&)> value;
    float half, end;
  };
  const auto x = [](const Node& n) { return n.getPositionX(); };
  const auto y = [](const Node& n) { return n.getPositionY(); };
  const auto scale = [](const Node& n) { return n.getScaleX(); };
  const Case cases[] = {
      {"move to",
       [] {
         return moveTo(0.3f, {768.1f, 0});
       },
       x, 389.05f, 768.1f},
      {"move by",
       [] {
         return moveBy(0.3f, {-0.7f, 0});
       },
       x, 9.65f, 9.3f},
      {"jump, between two hops",
       [] {
         // Half the time is the landing between the two hops, where the height of 50 adds nothing:
         // 10 + 20 / 2 = 20.
         return jumpTo(0.3f, {10, 30}, 50, 2);
       },
       y, 20, 30},
      {"jump, at its height",
       [] {
         // With one hop, half the time is its top: 20 on the straight way plus 50 makes 70.
         return jumpTo(0.3f, {10, 30}, 50, 1);
       },
       y, 70, 30},
      {"turn over", [] { return scaleTo(0.3f, -1, 1); }, scale, 0, -1},
      {"rotate", [] { return rotateBy(0.3f, 90); }, [](const Node& n) { return n.getRotation(); }, 45, 90},
      {"fade", [] { return fadeOut(0.3f); }, [](const Node& n) { return float(n.getOpacity()); }, 100, 0},
      {"tint", [] { return tintTo(0.3f, colors::black); },
       [](const Node& n) { return float(n.getColor().g); }, 128, 0},
      {"back out overshoots", [] { return easeBackOut(scaleTo(0.3f, 2)); }, scale, 2.0876975f, 2},
      {"back in", [] { return easeBackIn(scaleTo(0.3f, 2)); }, scale, 0.9123025f, 2},
      {"exponential out",
       [] {
         // At half time the curve gives 1 - 2^-5 = 31/32, so 31 of the 32 points are done.
         return easeExponentialOut(moveBy(0.3f, {32, 0}));
       },
       x, 41, 42},
      {"sine out",
       [] {
         return easeSineOut(moveBy(0.3f, {100, 0}));
       },
       x, 80.710678f, 110},
      {"ease out",
       [] {
         // At half time the curve gives 1 - 0.5^3 = 0.875, which is 7 of the 8 points.
         return easeOut(moveBy(0.3f, {8, 0}), 3);
       },
       x, 17, 18},
      {"an eased sequence",
       [] {
         // The ease asks for 1.0876975 of the way, later than the sequence's end. The last move
         // carries on past its goal, 2 + 1.263 points, and the empty delay behind it must not
         // swallow that.
         return easeBackOut(sequence(moveBy(0.2f, {2, 0}), moveBy(0.1f, {1, 0}), delay(0)));
       },
       x, 13.263093f, 13},
      {"both at once, eased",
       [] {
         // The ease sets the inner time to 0.2625 s. The delay is long over by then and must not
         // hold up the move.
         return easeOut(together(moveBy(0.3f, {8, 0}), delay(0.1f)), 3);
       },
       x, 17, 18},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    // Every case starts from the same values. White, for one, makes the tint pass 127.5 at half
    // time, which is rounded to 128.
    node->setPosition(10, 10);
    node->setScale(1);
    node->setRotation(0);
    node->setOpacity(200);
    node->setColor(colors::white);
    node->runAction(c.make());
    // 0.1 + 0.05 is half of 0.3. The two frames after the first check bring the sum to 0.35, so no
    // frame falls on the end.
    frame(0.1f);
    frame(0.05f);
    EXPECT_NEAR(c.value(*node), c.half, 1e-3);
    frame(0.1f);
    frame(0.1f);
    // Compared without tolerance: a start plus a rounded difference could miss the goal by a last
    // digit.
    EXPECT_EQ(c.value(*node), c.end);
    frame(1);
    EXPECT_EQ(c.value(*node), c.end);
  }
}

TEST_F(ActionTest, StepsPassOnTheTimeLeftOver) {
  std::vector<float> at;
  float now = 0;
  // The calls are due at 0, 0.05 and so on up to 0.45, so one frame of 0.125 has to run several
  // rounds.
  node->runAction(repeat(sequence(call(node.get(), [&] { at.push_back(now); }), delay(0.05f)), 10));
  node->runAction(sequence(delay(0.5f), note("after the ten"), note("at once")));
  for (int i = 0; i < 4; ++i) {
    now += 0.125f;
    frame(0.125f);
  }
  EXPECT_EQ(at.size(), 10u);
  EXPECT_EQ(at.front(), 0.125f);  // the next update, not `runAction` itself
  EXPECT_THAT(log, ElementsAre("after the ten", "at once"));

  log.clear();
  // In 2.5 s the ticks fall due at 0, 1 and 2.
  node->runAction(repeatForever(sequence(note("tick"), delay(1))));
  // A round without any duration uses up no time, so it runs once a frame; otherwise this would
  // loop forever.
  node->runAction(repeatForever(note("frame")));
  frame(2.5f);
  EXPECT_THAT(log, ElementsAre("tick", "tick", "tick", "frame"));
}

TEST_F(ActionTest, DurationsThatMakeNoSenseEndAtOnce) {
  for (const float seconds : {std::nanf(""), -1.f, 1e-6f}) {  // a way of 0 at a speed of 0, for example
    node->setPosition(0, 0);
    node->runAction(sequence(moveTo(seconds, {5, 0}), note("there")));
    // Endless turns of hardly any length must not hang the frame either. They don't end by
    // themselves, hence the `stopAllActions` below.
    node->runAction(repeatForever(rotateBy(seconds, 1)));
    frame(0.1f);
    EXPECT_EQ(node->getPositionX(), 5);
    node->stopAllActions();
  }
  EXPECT_EQ(log.size(), 3u);
}

TEST_F(ActionTest, ATagIsThatOfTheOutermost) {
  Action* jump = easeBackOut(sequence(moveBy(1, {0, 10}), moveBy(1, {0, -10})));
  jump->setTag(2);
  node->runAction(jump);
  Action* other = moveBy(1, {5, 0});
  other->setTag(3);
  node->runAction(other);
  // The tag was set on the ease, and the search returns that same object, not the sequence within.
  EXPECT_EQ(node->getActionByTag(2), jump);
  frame(0.5f);
  node->stopActionByTag(2);
  EXPECT_EQ(node->getActionByTag(2), nullptr);
  const float y = node->getPositionY();
  frame(0.5f);
  EXPECT_EQ(node->getPosition(), (Vec2{5, y}));
  EXPECT_EQ(node->getActionByTag(3), nullptr);
}

TEST_F(ActionTest, NothingFollowsAStopButInstantStepsFollowTheRemoval) {
  // Stops the very action that is calling it, while the node's actions are being updated, and adds
  // a new one.
  const auto stop = call(node.get(), [this] {
    node->stopAllActions();
    node->runAction(note("new"));
  });
  node->runAction(sequence(stop, note("stopped")));
  node->runAction(together(note("stopped"), delay(1)));
  node->runAction(easeOut(sequence(delay(0), stop, note("stopped")), 2));
  frame(1);
  frame(1);
  EXPECT_THAT(log, ElementsAre("new"));

  log.clear();
  Ref<Node> listener = Node::create();
  const auto post = call(listener.get(), [this] { log.push_back("posted"); });
  // The first `frame` has a second left after the removal, enough for the short delay, and still
  // "too late" isn't reached.
  node->runAction(sequence(delay(1), removeSelf(), post, note("combined"), delay(0.1f), note("too late")));
  drainReleasePool();
  listener = nullptr;  // the action keeps it
  frame(2);
  frame(2);
  EXPECT_THAT(log, ElementsAre("posted", "combined"));
  EXPECT_EQ(node->getParent(), nullptr);
}

TEST_F(ActionTest, CallsKeepTheirTargetOnlyOnTheScene) {
  Weak<Node> popup = Node::create();
  // The action holds its target and the node holds the action. Off the scene this circle must not
  // keep the node alive.
  popup->runAction(sequence(delay(1), call(popup.get(), [this] { log.push_back("never"); })));
  drainReleasePool();
  EXPECT_EQ(popup, nullptr);  // it never came onto the scene
  popup = Node::create();
  scene()->addChild(popup);
  popup->runAction(sequence(delay(1), call(popup.get(), [this] { log.push_back("never"); })));
  popup->removeFromParent();
  drainReleasePool();
  EXPECT_EQ(popup, nullptr);
  frame(2);
  EXPECT_THAT(log, IsEmpty());
}

TEST_F(ActionTest, AnimationsShowTheirFrames) {
  Ref<SpriteFrame> frames[4];
  for (auto& f : frames) f = new SpriteFrame();
  Sprite* sprite = Sprite::create();
  scene()->addChild(sprite);
  sprite->setDisplayFrame(frames[3]);
  for (const bool restores : {true, false}) {
    Animation* animation = Animation::create({frames[0], frames[1], frames[2]}, 0.1f, restores);
    sprite->runAction(animate(animation));
    std::vector<SpriteFrame*> shown;
    for (int i = 0; i < 3; ++i) {
      frame(0.1f);
      shown.push_back(sprite->getDisplayFrame());
    }
    // After 0.1 s the first picture's time is over, so the second shows. At 0.3 s the animation
    // ends and either brings back the picture from before or leaves its last one.
    EXPECT_THAT(shown,
                ElementsAre(frames[1].get(), frames[2].get(), restores ? frames[3].get() : frames[2].get()));
  }
}
