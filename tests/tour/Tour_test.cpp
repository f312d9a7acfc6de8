/*
 * Tries the scripted player on two small layers instead of the game. One is a list longer than its
 * view, whose buttons record the level they belong to; the other records where each finger was
 * last moved. The test shows one after the other and compares these records with what the gestures
 * should have caused.
 */
#include "tests/tour/Tour.h"

#include "engine/engine.h"
#include "engine/touch/TouchDispatcher.h"

using namespace eng;

namespace {

/// A row for each level, with a button that claims its reward.
class Rewards : public Layer {
 public:
  static constexpr int kRows = 15;
  static constexpr float kHeight = 40;

  ENG_CREATE(Rewards)
  bool init() override {
    Layer::init();
    Node* rows = Node::create();
    rows->setContentSize({300, kRows * kHeight});
    for (int level = 1; level <= kRows; ++level) {
      Node* row = Node::create();
      // y grows upwards, so level 1 is highest at 14 * 40 = 560 and level 15 lies at 0.
      row->setPosition(0, float(kRows - level) * kHeight);
      row->addChild(Label::create("达到" + std::to_string(level) + "级", TextStyle{}));
      row->getChildren().back()->setPosition(60, 30);
      // Level 2 has no button, to prove that `beside` doesn't take one from a neighbouring row.
      if (level != 2) {
        ControlButton* claim = ControlButton::create("领取", "HYb1gj", 14.f);
        claim->setPosition(200, 10);
        // Lets a drag that starts on a button reach the list too.
        claim->setSwallowTouches(false);
        claim->onClick(call(this, [this, level] { claimed = level; }));
        row->addChild(claim);
      }
      rows->addChild(row);
    }
    ScrollView* list = ScrollView::create(Size{300, 200}, rows);
    list->setDirection(ScrollDirection::Vertical);
    // 200 - 600 = -400 puts the top of the rows at the top of the view.
    list->setContentOffset({0, 200 - kRows * kHeight});
    addChild(list);
    return true;
  }

  int claimed = 0;
};

class Pinched : public Layer {
 public:
  ENG_CREATE(Pinched)
  bool init() override {
    Layer::init();
    setTouchEnabled(true);
    return true;
  }
  void onTouchesMoved(const std::vector<Touch*>& touches, TouchEvent*) override {
    for (const Touch* touch : touches) fingers[touch->getId()] = touch->getLocation().x;
  }
  std::map<int, float> fingers;
};

}  // namespace

TEST_P(Tour, TheScriptedPlayerFindsARowAndUsesTwoFingers) {
  Rewards* rewards = Rewards::create();
  show(rewards);
  tap(beside(see("达到3级"), "领取"));
  EXPECT_EQ(rewards->claimed, 3);
  EXPECT_FALSE(beside(see("达到2级"), "领取")) << "the next row's";
  tap(beside(scrollTo("达到15级"), "领取"));
  EXPECT_EQ(rewards->claimed, 15);
  // The list stands at its end now, so this needs the way back.
  EXPECT_TRUE(scrollTo("达到1级"));

  Pinched* pinched = Pinched::create();
  show(pinched);
  pinch({200, 150}, 100, 180);
  EXPECT_EQ(pinched->fingers, (std::map<int, float>{{0, 110}, {1, 290}}));
}
