/*
 * Follows number labels and progress bars on their way to a new value. A test hands one of them to
 * a shared object with the target, the number of steps and the seconds between steps, then runs
 * frames of that length and reads what is shown after each. The first step is due at once, so the
 * first frame needs no time.
 */
#include "GameLayer/GeneralLayer/DynamicLabel.h"

#include "GameLayer/GeneralLayer/DynamicProgress.h"
#include "tests/toolkit/Screen.h"

using namespace eng;

namespace {

class Counting : public Screen {
 protected:
  BitmapLabel* add(const std::string& text) {
    BitmapLabel* label = BitmapLabel::create(text, "font_number.fnt");
    scene()->addChild(label);
    return label;
  }
};

}  // namespace

// A step is the difference divided by the number of steps, cut to a whole number but at least 1.
// From 0 to 25 in ten steps it is 2, which leads to 20, and the rest is made up in one jump. With
// no steps the target shows at once, and a text that is no number counts as 0. The last case needs
// more than 32 bits.
TEST_F(Counting, GoesInSteps) {
  const struct {
    const char* from;
    long long to;
    float steps;
    const char* shown;
  } cases[] = {
      {"100", 103, 10, "101 102 103 103 "},
      {"100", 97, 10, "99 98 97 97 "},
      {"0", 25, 10, "2 4 6 8 10 12 14 16 18 20 25 25 "},
      {"7", 7, 2, "7 7 7 7 "},
      {"none", 5, 1, "5 5 5 "},
      {"3", 9, 0, "9 9 "},
      {"3000000000", 5000000000, 2, "4000000000 5000000000 5000000000 5000000000 "},
  };
  for (const auto& it : cases) {
    BitmapLabel* label = add(it.from);
    DynamicLabel::getInstance()->dynamicUpdate(label, it.to, it.steps, 0.25f);
    std::string shown;
    for (float wait = 0; shown.size() < std::string_view(it.shown).size(); wait = 0.25f) {
      frame(wait);
      shown += label->getString() + " ";
    }
    EXPECT_EQ(shown, it.shown);
  }
}

TEST_F(Counting, StartsAnewFromWhatIsShown) {
  BitmapLabel* label = add("0");
  DynamicLabel::getInstance()->dynamicUpdate(label, 100, 10, 0.25f);
  frame();
  frame(0.25f);
  EXPECT_EQ(label->getString(), "20");
  // Two steps from the 20 on show to 0 are 10 each. If the first count still ran, the twelve
  // frames below would be enough to take it to 100.
  DynamicLabel::getInstance()->dynamicUpdate(label, 0, 2, 0.25f);
  frame();
  EXPECT_EQ(label->getString(), "10");
  for (int i = 0; i < 12; ++i) frame(0.25f);
  EXPECT_EQ(label->getString(), "0");
}

TEST_F(Counting, MovesBars) {
  Ref<Node> track = Node::create();
  track->setContentSize({102, 21});
  NineSlice* bar = NineSlice::createWithFrameName("progress_bar_yellow.png");
  bar->setPreferredSize({20, 21});
  scene()->addChild(bar);
  // Of the track's 102 points the bar can fill 100, so 0.7 means a width of 70, and five steps
  // from 20 are 10 each.
  DynamicProgress::getInstance()->dynamicUpdate(bar, 0.7f, track, 5, 0.25f);
  for (const float width : {30, 40, 50, 60, 70, 70}) {
    frame(width == 30 ? 0 : 0.25f);
    EXPECT_NEAR(bar->getPreferredSize().width, width, 0.01);
  }

  // An empty bar fills from its left end, however long it was.
  bar->setVisible(false);
  // The target is a width of 1, in four steps of 0.25. The bar is still hidden after the first and
  // shows with the second, at 0.5.
  DynamicProgress::getInstance()->dynamicUpdate(bar, 0.01f, track, 4, 0.25f);
  frame();
  EXPECT_FALSE(bar->isVisible());
  frame(0.25f);
  EXPECT_TRUE(bar->isVisible());
  EXPECT_NEAR(bar->getPreferredSize().width, 0.5, 0.01);

  DynamicProgress::getInstance()->dynamicUpdate(bar, 1, track, 4, 0.25f);
  // The test lets go of the track while the bar still has steps to make, and the frames that
  // follow must do without it.
  track = nullptr;
  for (int i = 0; i < 6; ++i) frame(0.25f);
}
