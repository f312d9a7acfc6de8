/*
 * Makes one choice out of three buttons. They don't know of each other: the callback unselects the
 * others, and it runs as soon as the finger goes down.
 */
#include "GameLayer/GeneralLayer/SelectedButton.h"

#include "tests/toolkit/Screen.h"

using namespace eng;

using Choices = Screen;

TEST_F(Choices, AreMadeByTouch) {
  std::vector<SelectedButton*> buttons;
  std::string chosen;
  const auto choose = [&](Node* sender) {
    for (SelectedButton* button : buttons)
      if (button != sender) button->unselected();
    auto* button = dynamic_cast<SelectedButton*>(sender);
    EXPECT_TRUE(button->getIsSelected());
    chosen += button->getTitleString();
  };
  for (const char* title : {"a", "b", "c"}) {
    SelectedButton* button =
        SelectedButton::buttonWithTitle({60, 20}, title, 12, call(scene(), choose), colors::white, "HYb1gj");
    // The centres are 100, 160 and 220, so buttons of 60 points stand edge to edge.
    button->setPosition(100 + 60 * float(buttons.size()), 100);
    button->setTouchPriporty(-130);
    scene()->addChild(button);
    buttons.push_back(button);
  }
  const auto touch = [](float x) {
    down({x, 100});  // the choice is made here
    up({x, 100});
  };
  buttons[0]->selected();
  // Selecting by code makes no callback.
  EXPECT_EQ(chosen, "");
  touch(160);
  EXPECT_EQ(reachedBelow(), 0);
  touch(160);
  EXPECT_EQ(reachedBelow(), 1) << "a second touch goes through";
  buttons[2]->setVisible(false);
  touch(220);
  // A hidden button leaves the touch to the layer below.
  EXPECT_EQ(reachedBelow(), 1);
  touch(100);
  // "b" comes from 160 and "a" from 100; the second touch at 160 and the one at 220 add nothing.
  EXPECT_EQ(chosen, "ba");
  EXPECT_TRUE(buttons[0]->getIsSelected());
  EXPECT_FALSE(buttons[1]->getIsSelected());
}
