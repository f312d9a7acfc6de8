/*
 * Checks the look, size and touches of a button. The first two tests need no scene and ask the
 * button directly after each setter. The others put one on the stage and play taps and drags at
 * points of the scene, counting the clicks that come back. What a state doesn't set itself is
 * taken from the normal state, title and colour each on their own.
 */
#include "engine/ui/ControlButton.h"

#include "engine/ui/ScrollView.h"
#include "tests/support/Stage.h"

using namespace eng;

namespace {
class ControlButtonTest : public Stage {
 protected:
  void click() { ++clicks; }
  // The button covers 30 points to the left and right of `middle` and 15 above and below, whatever
  // its title needs.
  ControlButton* add(Vec2 middle) {
    ControlButton* button = ControlButton::create("buy", "HYb1gj", 12.f);
    button->setPreferredSize({60, 30});
    button->setPosition(middle);
    button->onClick(call(button, [this] { ++clicks; }));
    scene()->addChild(button);
    return button;
  }
  int clicks = 0;
};

// Gives an empty text when the title is missing or is no `Label`, so a check fails instead of
// crashing.
std::string titleOf(const ControlButton* button) {
  const auto* label = dynamic_cast<Label*>(button->getTitleLabel());
  return label ? label->getString() : "";
}
}  // namespace

TEST(ControlButton, StatesMayBeSetInAnyOrderAndFallBackToNormal) {
  ControlButton* button = ControlButton::create();
  EXPECT_EQ(button->getChildByTag(1), nullptr);
  button->setTitleColorForState(colors::red, ControlState::Highlighted);
  button->setTitleForState("away", ControlState::Disabled);
  button->setTitleForState("buy", ControlState::Normal);
  button->setTitleColorForState(colors::blue, ControlState::Normal);
  const auto expect = [&](const char* title, Color color) {
    EXPECT_EQ(titleOf(button), title);
    EXPECT_EQ(button->getTitleLabel()->getColor(), color);
  };
  expect("buy", colors::blue);
  button->setHighlighted(true);
  // Highlighted has a colour but no title of its own, and disabled the reverse, so each borrows
  // its other half.
  expect("buy", colors::red);
  button->setEnabled(false);
  expect("away", colors::blue);
  button->setEnabled(true);
  // Blue, not red: disabling also ended the highlight, and enabling doesn't bring it back.
  expect("buy", colors::blue);
}

TEST(ControlButton, IsAsLargeAsItsTitleAndBackgroundNeedUnlessASizeIsPreferred) {
  NineSlice* background = NineSlice::create();
  background->setContentSize({10, 40});
  Label* title = Label::create("buy", 12);
  ControlButton* button = ControlButton::create(title, background);
  // Width and height are each the larger of the two: the title is wider than 10, the background's
  // 40 is higher than the title.
  EXPECT_EQ(button->getContentSize(), (Size{title->getContentSize().width, 40}));
  button->setTitleForState("buy it all", ControlState::Normal);
  EXPECT_EQ(button->getContentSize(), (Size{title->getContentSize().width, 40}));
  button->setPreferredSize({100, 30});
  // The preferred size wins even where it is smaller, 30 against 40, and the background is fitted
  // to it.
  EXPECT_EQ(button->getContentSize(), (Size{100, 30}));
  EXPECT_EQ(background->getContentSize(), (Size{100, 30}));
}

TEST_F(ControlButtonTest, IsPressedWhileItsOwnLookIsInvisible) {
  ControlButton* button = add({100, 100});
  Node* child = Node::create();
  button->addChild(child);
  button->setOpacity(0);
  // The opacity goes on to the button's own title but not to a child added from outside.
  EXPECT_EQ(button->getTitleLabel()->getOpacity(), 0);
  EXPECT_EQ(child->getOpacity(), 255);
  tap({100, 100});
  EXPECT_EQ(clicks, 1);
  // Whatever a press does to the scale is undone after the release.
  EXPECT_EQ(button->getScale(), 1);
  // Let go outside the button, the press is no click.
  drag({100, 100}, {200, 200});
  EXPECT_EQ(clicks, 1);
  button->setEnabled(false);
  tap({100, 100});
  EXPECT_EQ(clicks, 1);
}

TEST_F(ControlButtonTest, TheSameHandlerCountsOnce) {
  class Target : public Object {
   public:
    void click(Node*, ControlEvent event) { sum += int(event); }
    int sum = 0;
  };
  const Ref<Target> target = new Target();
  ControlButton* button = add({100, 100});
  button->onClick(call(target.get(), &Target::click));
  button->onClick(call(target.get(), &Target::click));
  button->sendEvent(ControlEvent::TouchUpInside);
  // The event's value is 32, so a handler kept twice would make 64.
  EXPECT_EQ(target->sum, 32);
}

TEST_F(ControlButtonTest, LetsTheListBelowScrollUnlessItSwallows) {
  for (const bool swallows : {true, false}) {
    Node* content = Node::create();
    content->setContentSize({100, 400});
    ScrollView* view = ScrollView::create(Size{100, 100}, content);
    scene()->addChild(view);
    ControlButton* button = add({50, 50});
    button->setSwallowTouches(swallows);
    drag({50, 50}, {50, 40});
    // The content is 300 points higher than the view, so there is room to follow the finger's 10
    // points.
    EXPECT_EQ(view->getContentOffset().y, swallows ? 0 : -10);
    view->removeFromParent();
    button->removeFromParent();
  }
}
