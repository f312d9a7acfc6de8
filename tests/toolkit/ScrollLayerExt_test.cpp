/*
 * Drags and flicks a freely scrolling view and follows its content's position and the calls to its
 * delegate. Time passes between the finger's touch and its move, so the seconds given to drag()
 * set the speed: one is a slow drag, a tenth a flick. rest() lets the motion run out and empties
 * the log for the next gesture.
 */
#include "GameLayer/GeneralLayer/Spare/ScrollLayerExt.h"

#include "engine/ui/ControlButton.h"
#include "tests/support/Stage.h"

using namespace eng;

namespace {

using Log = std::vector<std::string>;

class Listening : public Layer, public ScrollLayerExtDelegate {
 public:
  ENG_CREATE(Listening)
  void scrollLayerExtAnimationStarted(ScrollLayerExt*) override { log.push_back("started"); }
  void scrollLayerExtScrollingEnded(ScrollLayerExt*) override { log.push_back("ended"); }
  void scrollLayerExtSettled(ScrollLayerExt*) override { log.push_back("settled"); }
  Log log;
};

/// A view of 200 × 100 points with 400 × 300 points of content.
class FreeScroll : public Stage {
 protected:
  FreeScroll() {
    view->setContentLayerSize({400, 300});
    view->setContentOffset({200, 100}, false);  // the upper left corner
    view->setScrollDelegate(listener.get());
    scene()->addChild(view);
  }
  /// Drags from the view's middle; a finger's way counts 1.5 times in a window of 480 points.
  void drag(Vec2 way, float seconds) {
    down({150, 100});
    frame(seconds);
    move(Vec2{150, 100} + way);
    up(Vec2{150, 100} + way);
  }
  Log rest() {
    for (int i = 0; i < 8; ++i) frame(0.1f);
    return std::exchange(listener->log, {});
  }
  Vec2 place() const { return view->getContentLayer()->getPosition(); }

  const Ref<Listening> listener = Listening::create();
  ScrollLayerExt* view = ScrollLayerExt::create(Rect(50, 50, 200, 100));
};

}  // namespace

TEST_F(FreeScroll, ContentFollowsTheFingerAndReturnsFromBeyondItsEdge) {
  drag({0, 45}, 1);
  EXPECT_EQ(rest(), Log{"settled"});
  // 45 points of the finger move the content by 45 ÷ 1.5 = 30.
  EXPECT_EQ(place(), (Vec2{200, 130}));
  EXPECT_FALSE(view->getIsScrolling());
  drag({45, -60}, 1);
  EXPECT_TRUE(view->getIsScrolling());
  // The content is 30 beyond its edge in x and 10 in y, hence the way back to (200, 100).
  EXPECT_EQ(place(), (Vec2{230, 90}));
  EXPECT_EQ(rest(), (Log{"started", "ended"}));
  EXPECT_EQ(place(), (Vec2{200, 100}));
  EXPECT_FALSE(view->getIsScrolling());
}

TEST_F(FreeScroll, ADragOnAButtonPressesNothing) {
  int presses = 0;
  ControlButton* button = ControlButton::create();
  button->setContentSize({800, 800});
  button->onClick(call(button, [&] { ++presses; }));
  view->getContentLayer()->addChild(button);
  drag({0, 45}, 1);
  EXPECT_EQ(place(), (Vec2{200, 130}));
  EXPECT_EQ(presses, 0);
  drag({}, 1);
  EXPECT_EQ(presses, 1);
}

TEST_F(FreeScroll, AFlickGoesOn) {
  drag({0, 60}, 0.2f);
  rest();
  EXPECT_EQ(place(), (Vec2{200, 140}));
  drag({-60, 60}, 0.1f);
  EXPECT_EQ(rest(), (Log{"started", "settled"}));
  // The finger's 60 points bring 40, to (160, 180), and the flick adds 60 more in each direction.
  EXPECT_EQ(place(), (Vec2{100, 240}));
  view->setLockHorizontal(true);
  drag({60, -60}, 0.1f);
  rest();
  // y falls by 40 + 60 = 100, while the lock keeps x at 100.
  EXPECT_EQ(place(), (Vec2{100, 140}));
}

TEST_F(FreeScroll, BarsShowTheViewsPlace) {
  view->setShowsVerticalScrollIndicator(true);
  const Node* bar = view->getChildren()[1];
  EXPECT_TRUE(bar->isVisible());
  frame();
  EXPECT_NEAR(bar->getBoundingBox().maxY(), 100, 0.001);
  // The bar takes the same share of the view as the view does of the content: 100 × 100 ÷ 300.
  EXPECT_NEAR(bar->getContentSize().height, 100 / 3.f, 0.001);
  // From 100 at the top the offset grows by 300 - 100 = 200 to reach the bottom.
  view->setContentOffset({200, 300}, false);
  frame();
  EXPECT_NEAR(bar->getBoundingBox().y, 0, 0.001);
}

TEST_F(FreeScroll, KnowsWhatCanBeTouched) {
  Node* node = Node::create();
  node->setContentSize({20, 20});
  view->getContentLayer()->addChild(node);
  EXPECT_FALSE(view->ObjectIsTouchEnable(node));
  // The content's bottom lies 200 points below the view's, so a node at 0 is out of sight and one
  // at 260 stands 60 points up.
  node->setPosition(0, 260);
  EXPECT_TRUE(view->ObjectIsTouchEnable(node));

  down({150, 20});
  EXPECT_FALSE(view->getIsTouch());
  TouchDispatcher::shared()->cancelAll();
  view->setTouchDispatch(true);
  down({150, 100});
  EXPECT_FALSE(view->getIsTouch());
}
