/*
 * Moves a slider by finger and by code and compares its value with the places of its parts. The
 * finger's place on the track becomes a value, which is then held between minimum and maximum.
 * Steps made by the finger call back, those made by setValue() don't.
 */
#include "GameLayer/GeneralLayer/Slider.h"

#include "engine/ui/ScrollView.h"
#include "tests/toolkit/Screen.h"

using namespace eng;

namespace {

class Sliders : public Screen {
 protected:
  /// A track of 200 points from x = 100.
  Slider* add() {
    Slider* slider = Slider::createFromFrame("sword.png", "progress_bar_yellow.png", {1, 10, 0.5f, 1},
                                             call(scene(), [this] { ++steps_; }), {200, 20});
    slider->setPosition(200, 100);
    scene()->addChild(slider);
    slider->setMaximum(100);
    return slider;
  }
  int steps_ = 0;
};

}  // namespace

TEST_F(Sliders, FollowTheFinger) {
  Slider* slider = add();
  // Value 0 puts the thumb at x = 100, so a touch at 250 misses it and goes on below.
  drag({250, 100}, {280, 100});
  EXPECT_EQ(slider->getValue(), 0) << "beside the thumb";
  EXPECT_EQ(reachedBelow(), 1);

  down({100, 100});
  EXPECT_EQ(reachedBelow(), 0);
  // (150 - 100) ÷ 200 × 100 = 25: the scale still begins at 0 with a minimum of 10. Beyond the
  // track's ends, 0 and 400 give the borders.
  const std::pair<float, double> ways[] = {{150, 25}, {0, 10}, {400, 100}};
  slider->setMinimum(10);
  for (const auto& [x, value] : ways) {
    move({x, 300});
    EXPECT_DOUBLE_EQ(slider->getValue(), value);
  }
  up({400, 300});
  EXPECT_EQ(slider->getValue(), 100);
  EXPECT_EQ(steps_, 3);
}

TEST_F(Sliders, KeepTheirValueBetweenTheBorders) {
  Slider* slider = add();
  slider->setMinimum(20);
  // The thumb stands 2 points along for each unit of the kept value: 150 becomes 100 and stands at
  // 200.
  const struct {
    double value, kept;
    float thumb;
  } cases[] = {{50, 50, 100}, {150, 100, 200}, {-3, 20, 40}};
  for (const auto& it : cases) {
    slider->setValue(it.value);
    EXPECT_EQ(slider->getValue(), it.kept);
    EXPECT_FLOAT_EQ(slider->getButton()->getPositionX(), it.thumb);
    EXPECT_FLOAT_EQ(slider->getBackground()->getContentSize().width, it.thumb);
  }
  EXPECT_EQ(steps_, 0);

  // Nothing is left to choose from.
  slider->setMinimum(0);
  slider->setMaximum(0);
  slider->setValue(50);
  EXPECT_EQ(slider->getValue(), 0);
  // The thumb is at the track's start, so this does grab it, but 0 is the one value left.
  drag({100, 100}, {250, 100});
  EXPECT_EQ(slider->getValue(), 0);
  EXPECT_EQ(slider->getButton()->getPositionX(), 0);
}

TEST_F(Sliders, HoldTheListAroundThemStill) {
  Slider* slider = add();
  ScrollView* list = ScrollView::create(Size{480, 320});
  scene()->addChild(list);
  list->getContainer()->addChild(slider);
  drag({100, 100}, {150, 110});
  EXPECT_EQ(list->getContentOffset(), Vec2{});
  EXPECT_GT(slider->getValue(), 0);
}

TEST_F(Sliders, TakeOtherPictures) {
  EXPECT_EQ(Slider::createFromSprite(nullptr, nullptr, nullptr, {100, 20}), nullptr);
  Slider* slider = add();
  const Weak<Node> old = slider->getButton();
  slider->setButton(Sprite::createWithFrameName("circle_null.png"));
  // Values have to work without a background too.
  slider->setBackground(nullptr);
  slider->setValue(50);
  frame();
  EXPECT_FALSE(old);
  // The value 50 has put the new thumb at 200, where the finger can take it.
  drag({200, 100}, {250, 100});
  EXPECT_EQ(slider->getValue(), 75);
}
