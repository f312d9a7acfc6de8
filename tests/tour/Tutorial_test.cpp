/*
 * Plays the tutorial to its end by tapping where it points. The loops share one pattern: wait
 * until the guide shows or the tutorial is over, then follow it with one tap. One test checks the
 * look and order of the steps in every window size; the others disturb the player or leave him
 * waiting, and limit the taps so that a tutorial going in circles ends as a failure.
 */
#include "GameLayer/LayerModule/BattleReportLayer/BattleReportLayer.h"
#include "GameLayer/LayerModule/GuideLayer/GuideLayer.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "engine/base/Scheduler.h"
#include "tests/tour/GameTour.h"

using namespace eng;

namespace {

/// A new player who taps where the tutorial points.
class Tutorial : public GameTour {
 protected:
  Tutorial() { newcomer_ = true; }

  static int step() { return GuideRegister::sharedInstance()->getCurStep(); }
  static bool isOver() { return step() >= GuideStep::End; }
  // Also true once the tutorial is over, so callers check isOver before they tap.
  bool isPointed(float seconds = 10) {
    return waitFor(
        [] { return isOver() || (GuideLayer::getInstance() && GuideLayer::getInstance()->isVisible()); },
        seconds);
  }
  /// A report that opened meanwhile is read first.
  bool isLedOn() {
    if (isPointed(20)) return true;
    if (auto* report = any<BattleReportLayer>()) report->close();
    return isPointed(20);
  }
  /// One tap, when the text has been shown.
  void follow() {
    run(1);
    const Node* button = GuideRegister::sharedInstance()->getClickNode(step());
    // A step without a node to click gets a tap near the lower left corner.
    tap(button ? GuideRegister::placeOf(button).middle() : Vec2{30, 30});
    ++taps_;
  }

  int taps_ = 0;
};

// A class of its own, so that this test alone runs in all window sizes.
class TutorialLook : public Tutorial {};
INSTANTIATE_TEST_SUITE_P(Window, Tutorial, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);
INSTANTIATE_TEST_SUITE_P(Window, TutorialLook, testing::ValuesIn(WindowSize::all()), WindowSize::nameOf);

}  // namespace

TEST_P(TutorialLook, LeadsANewcomerToItsEnd) {
  enterCity();
  BattleReportLayer::create({});  // one seen before, perhaps by another player of this device
  // Owns the scheduled call that adds up the game's seconds, and has to live as long as the loop.
  const Ref<Node> clock = Node::create();
  float seconds = 0;
  Scheduler::shared()->schedule(call(clock.get(), [&](float dt) { seconds += dt; }), 0);
  for (int last = -1; !isOver();) {
    ASSERT_TRUE(isPointed()) << "left alone at step " << step();
    if (isOver()) break;
    // A step may take several taps, so staying is allowed and going back is not.
    EXPECT_GE(step(), last) << "led back without need";
    last = step();
    run(1);
    picture("guide_" + std::to_string(last));
    EXPECT_TRUE(last != GuideStep::SeeVictory || mentioning("您胜利了"));
    follow();
  }
  std::cout << "The tutorial took " << taps_ << " taps and " << seconds << " seconds.\n";
}

TEST_P(Tutorial, GoesOnAfterARestartALostConnectionAndWorkThatHasEnded) {
  enterCity();
  for (int met = -1, turn = 0; !isOver() && taps_ < 400;) {
    ASSERT_TRUE(isLedOn()) << "left alone at step " << step();
    // Disturbs once for each step further than any before. If a restart leads back a few steps,
    // these are played undisturbed; otherwise the tutorial might never get on.
    if (step() > met) {
      met = step();
      switch (turn++ % 3) {
        case 0:
          restart();
          enterCity();
          break;
        case 1:
          NetCenter::sharedNetCenter()->close();
          run(1);
          break;
        case 2:
          skip(30);
          break;
      }
      // `turn` has already moved on, hence the minus one: 0 is a restart, 1 a lost connection, 2
      // skipped time.
      ASSERT_TRUE(isLedOn()) << "left alone after " << (turn - 1) % 3 << " at step " << met;
    }
    if (!isOver()) follow();
  }
  EXPECT_TRUE(isOver()) << "still at step " << step();
}

TEST_P(Tutorial, WaitsForTheBuildersOfWhoHasNoDiamonds) {
  order("world", R"({"newPlayer": {"city": {"5006": 0}}})");
  enterCity();
  while (!isOver() && taps_ < 400) {
    if (isPointed(2)) {
      if (!isOver()) follow();
    } else {
      // Not being led on is no failure here: half a minute is skipped and the guide is looked for
      // again.
      skip(30);
    }
  }
  EXPECT_TRUE(isOver()) << "still at step " << step();
}
