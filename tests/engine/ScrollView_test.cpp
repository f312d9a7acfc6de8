/*
 * Plays fingers on a scrolling list and checks who gets a touch, when a press turns into a scroll,
 * where the content comes to rest and what the delegate hears. The offset is the position of the
 * content inside the view, so moving a finger up raises it. settle() lets gliding and bouncing end
 * before a test looks at the result.
 */
#include "engine/ui/ScrollView.h"

#include "engine/ui/ControlButton.h"
#include "engine/ui/Menu.h"
#include "tests/support/Stage.h"

using namespace eng;

namespace {

/// A vertical list, 100 × 100 at (50, 50), that shows the first of its `height` points.
class ScrollViewTest : public Stage, public ScrollViewDelegate {
 protected:
  ScrollView* makeList(float height) {
    Node* content = Node::create();
    content->setContentSize({100, height});
    ScrollView* view = ScrollView::create(Size{100, 100}, content);
    view->setDirection(ScrollDirection::Vertical);
    view->setPosition(50, 50);
    view->setTouchPriority(-129);
    // The content is measured from its bottom, so its top edge meets that of the view at 100 -
    // height, which is -300 for 400 points.
    view->setContentOffset({0, 100 - height});
    scene()->addChild(view);
    return view;
  }
  void settle() {
    // Three seconds in steps of a 60th.
    for (int i = 0; i < 180; ++i) frame(1 / 60.f);
  }
};

}  // namespace

TEST_F(ScrollViewTest, ADragOnAButtonScrollsAndPressesNothing) {
  for (const int priority : {-200, -128, 0}) {  // before the view, as deep as it, after it
    for (const bool swallows : {true, false}) {
      for (const bool isMenu : {true, false}) {
        SCOPED_TRACE(testing::Message() << priority << swallows << isMenu);
        ScrollView* view = makeList(400);
        int presses = 0;
        // Bound to the view, whose life ends with the round, as that of the counter does.
        const auto count = call(view, [&] { ++presses; });
        const Ref<Layer> button = isMenu ? Ref<Layer>(Menu::create()) : Ref<Layer>(ControlButton::create());
        if (isMenu) {
          MenuItem* item = MenuItem::create();
          item->setContentSize({100, 400});
          item->setAnchorPoint(0, 0);
          item->onClick(count);
          button->addChild(item);
        } else {
          button->setContentSize({800, 800});
          static_cast<ControlButton*>(button.get())->onClick(count);
        }
        button->setTouchPriority(priority);
        button->setSwallowTouches(swallows);
        view->getContainer()->addChild(button);

        drag({100, 60}, {100, 90});
        EXPECT_EQ(presses, 0);
        // The finger moved 30 points, so -300 becomes -270. The whole way counts, with no part
        // lost to recognising the drag.
        EXPECT_EQ(view->getContentOffset(), (Vec2{0, -270}));
        down({100, 60});
        move({100, 90});
        move({100, 60});
        up({100, 60});
        // Once the finger has scrolled, it can't press any more, even if it is lifted where it
        // came down.
        EXPECT_EQ(presses, 0) << "there and back";
        tap({100, 60});
        EXPECT_EQ(presses, 1);
        // 3 across and 4 up make 5 points, which is still a press.
        drag({100, 60}, {103, 64});  // a finger is never still
        EXPECT_EQ(presses, 2);
        view->setTouchEnabled(false);  // a list that stays
        drag({100, 60}, {100, 90});
        // The same 30 points as in the first drag, but the list can't scroll now, so the button
        // keeps its touch.
        EXPECT_EQ(presses, 3);
        view->removeFromParent();
      }
    }
  }
}

TEST_F(ScrollViewTest, ButtonsThatAreScrolledAwayLeaveTheTouchToOthers) {
  ScrollView* view = makeList(100);
  std::string pressed;
  const auto button = [&](const std::string& name, Node* parent, Vec2 position) {
    ControlButton* made = ControlButton::create();
    made->setContentSize({40, 20});
    made->setPosition(position);
    // The name is copied, because the parameter is gone when the button is pressed.
    made->onClick(call(view, [&pressed, name] { pressed += name; }));
    parent->addChild(made);
    return made;
  };
  button("other", scene(), {100, 30});
  // The view stands at (50, 50), so this button lies at (100, 30), right on the other one but
  // below the visible part. It comes before the view in priority, so only the clipping can keep
  // the touch from it.
  button("listed", view->getContainer(), {50, -20})->setTouchPriority(-130);
  tap({100, 30});
  EXPECT_EQ(pressed, "other");
  // Raises the listed button to 50 + 60 - 20 = 90, inside the view.
  view->setContentOffset({0, 60});
  tap({100, 90});
  EXPECT_EQ(pressed, "otherlisted");
}

TEST_F(ScrollViewTest, ContentComesToRestWhereItBelongs) {
  struct Case {
    const char* name;
    float height, offset;  // of the content
    float distance;        // of the finger
    float rest;
  };
  // Content of 400 points may rest from -300 to 0, and content of 20 points from 0 to 80. The
  // short one stays at either end and isn't forced to the top.
  const Case cases[] = {
      {"beyond the top", 400, -300, -40, -300},
      {"beyond the end", 400, 0, 40, 0},
      {"one row on top", 20, 80, -40, 80},
      {"one row at the bottom", 20, 0, 40, 0},
  };
  for (const Case& c : cases) {
    for (const bool bounces : {true, false}) {
      ScrollView* view = makeList(c.height);
      view->setBounceable(bounces);
      view->setContentOffset({0, c.offset});
      down({100, 100});
      move({100, 100 + c.distance});
      // Only a list that bounces follows the finger past its limit. Both kinds must end at the
      // same place.
      EXPECT_EQ(view->getContentOffset().y != c.offset, bounces) << c.name;
      up({100, 100 + c.distance});
      settle();
      EXPECT_EQ(view->getContentOffset(), (Vec2{0, c.rest})) << c.name;
      view->removeFromParent();
    }
  }
}

TEST_F(ScrollViewTest, GlidesOnAndTellsEachStep) {
  class Listener : public Object, public ScrollViewDelegate {
   public:
    void scrollViewDidScroll(ScrollView* view) override { offsets.push_back(view->getContentOffset().y); }
    std::vector<float> offsets;
  };
  const Ref<Listener> listener = new Listener();
  ScrollView* view = makeList(2000);
  view->setDelegate(listener.get());

  down({100, 60});
  for (float y = 70; y <= 140; y += 10) {
    move({100, y});
    frame(1 / 60.f);
  }
  up({100, 140});
  const float released = view->getContentOffset().y;
  // One call for each of the eight moves; the frames between them add none.
  EXPECT_EQ(listener->offsets.size(), 8u);
  settle();
  // The finger was still moving when it was lifted, so the content has to glide on by itself.
  EXPECT_GT(view->getContentOffset().y, released + 50);
  EXPECT_EQ(listener->offsets.back(), view->getContentOffset().y);

  listener->offsets.clear();
  view->setContentOffset({0, -500}, true);
  // An animated change starts with the next frame, so nothing has moved yet.
  EXPECT_TRUE(listener->offsets.empty());
  settle();
  EXPECT_EQ(view->getContentOffset().y, -500);
  EXPECT_GT(listener->offsets.size(), 5u);
  view->getContainer()->setContentSize({100, 10});
  frame(1);
  // Shrinking content that is at rest must not move it, even though the offset is now out of
  // range.
  EXPECT_EQ(view->getContentOffset().y, -500);
}
