/*
 * Drives the shared alert by texts, button presses and taps, and checks whether it is open, what
 * its asker heard and whether touches reach the scene below. A test shows an alert with tell() or
 * ask(), lets a frame end its animation, presses a button by its title and then asks isOpen().
 * Answers gather in one string of the asker, so that their order and number can be compared.
 */
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"

#include "tests/toolkit/Screen.h"

using namespace eng;

namespace {

class Alerts : public Screen {
 protected:
  struct Asker : Object {
    void ok() { answers += "ok "; }
    void cancel() { answers += "cancel "; }
    std::string answers;
  };

  static void tell(const std::string& text) {
    CustomAlertLayer::GetsharedInstance()->AlertShow(text, kAlertTells);
  }
  void ask(const std::string& text) {
    CustomAlertLayer::GetsharedInstance()->AlertShow(text, kAlertAsks, call(asker_.get(), &Asker::ok),
                                                     call(asker_.get(), &Asker::cancel));
    frame(1);
  }
  // Not a plain query: it moves the clock on by a second, so an alert that is just closing counts
  // as closed.
  static bool isOpen() {
    frame(1);  // also ends an animation
    frame();
    return find<CustomAlertLayer>([](auto*) { return true; }) != nullptr;
  }

  Ref<Asker> asker_ = new Asker();
  const Vec2 beside_{5, 5};
};

}  // namespace

TEST_F(Alerts, StayUntilEachMessageWasAnswered) {
  tell("first");
  tell("second");
  frame(1);
  // The second text takes the place of the first, yet both messages count: after one press the
  // alert still stands with "second", and only the next press closes it.
  EXPECT_FALSE(shows("first"));
  press("确认");
  EXPECT_TRUE(isOpen());
  EXPECT_TRUE(shows("second"));
  press("确认");
  EXPECT_FALSE(isOpen());
}

// The second act() comes while the alert is closing, so a callback that ran twice would give "ok
// ok ". A tap beside the panel closes the question without telling the asker anything. Each case
// also runs over an older message, and then too nothing may stay open.
TEST_F(Alerts, AnswerAQuestionOnce) {
  const struct {
    std::function<void()> act;
    const char* answers;
  } cases[] = {
      {[] { press("确认"); }, "ok "}, {[] { press("取消"); }, "cancel "}, {[this] { tap(beside_); }, ""}};
  for (const auto& it : cases) {
    for (const bool overAnother : {false, true}) {
      asker_->answers.clear();
      if (overAnother) tell("older");
      ask("Buy?");
      it.act();
      it.act();  // it is closing
      EXPECT_EQ(asker_->answers, it.answers);
      EXPECT_FALSE(isOpen());
    }
  }
}

TEST_F(Alerts, KeepTouchesFromWhatLiesBelow) {
  tell("Read this");
  frame(1);
  tap(beside_);
  EXPECT_TRUE(isOpen());
  EXPECT_EQ(reachedBelow(), 0);
  press("确认");
  EXPECT_FALSE(isOpen());
  tap(beside_);
  EXPECT_EQ(reachedBelow(), 1);
}

TEST_F(Alerts, StayWhenTheButtonBelowIsTappedTwice) {
  CustomAlertLayer::GetsharedInstance()->AlertShow("Buy?", kAlertAsks);
  // No frame runs between opening and tap, so this is the second tap of a double tap, meeting the
  // alert at the start of its animation. It must not count as an answer.
  tap({120, 100});
  EXPECT_TRUE(isOpen());
}

TEST_F(Alerts, MayFollowFromAnAnswer) {
  // The next alert is opened from inside the callback of the one being answered, and must outlive
  // the closing of that one.
  const auto answer = [this](std::function<void()> then) {
    CustomAlertLayer::GetsharedInstance()->AlertShow("Question", kAlertAsks, call(asker_.get(), then));
    frame(1);
    press("确认");
  };
  answer([] { tell("Next"); });
  EXPECT_TRUE(isOpen());
  EXPECT_TRUE(shows("Next"));
  press("确认");
  EXPECT_FALSE(isOpen());

  answer([] {
    CustomAlertLayer::GetsharedInstance()->closeButtonCallBack();
    tell("After closing");
  });
  EXPECT_TRUE(isOpen());
  press("确认");
  EXPECT_FALSE(isOpen());

  // Here the callback also changes the scene. The alert has to go to the scene that waits, or it
  // would vanish with the old one.
  answer([] {
    Director::shared()->replaceScene(Node::create());
    tell("On the next scene");
  });
  EXPECT_TRUE(isOpen());
  EXPECT_TRUE(shows("On the next scene"));
}

TEST_F(Alerts, ANewOneEndsTheClosing) {
  tell("old");
  frame(1);
  press("确认");
  // The new message comes a tenth of a second into the closing. If the closing went on, it would
  // take the new message with it.
  frame(0.1f);
  tell("new");
  EXPECT_TRUE(isOpen());
  press("确认");
  EXPECT_FALSE(isOpen());
}

TEST_F(Alerts, OnlyCloseWhenTheirAskerIsGone) {
  ask("Buy?");
  asker_ = nullptr;
  press("确认");
  EXPECT_FALSE(isOpen());
}

TEST_F(Alerts, HoldAnyTextInsideTheirPanel) {
  std::string text;
  // The text is never cleared, it grows to 1, 4 and then 30 line breaks, and each longer text
  // replaces the one still open. Between 46 and 143 there are 97 points, in which even the longest
  // must fit.
  for (const int lines : {1, 4, 30}) {
    while (std::ranges::count(text, '\n') < lines) text += "很长的一行文字\n";
    tell(text);
    frame(1);
    const Label* label = find<Label>([](auto*) { return true; });
    EXPECT_GE(label->getBoundingBox().y, 46) << "above the buttons";
    EXPECT_LE(label->getBoundingBox().maxY(), 143);
    EXPECT_NEAR(label->getBoundingBox().middle().x, 160, 1);
  }
}

// The first title belongs to the button that confirms and the second to the one that cancels. The
// answers are not cleared in between, so they end as "cancel ok ".
TEST_F(Alerts, TakeOtherTitles) {
  ask("Join?");
  CustomAlertLayer::GetsharedInstance()->SetStrInYesNO(nullptr, "拒绝");
  press("拒绝");
  EXPECT_EQ(asker_->answers, "cancel ");
  EXPECT_FALSE(isOpen());
  ask("Join?");
  CustomAlertLayer::GetsharedInstance()->SetStrInYesNO("邀请", nullptr);
  press("邀请");
  EXPECT_EQ(asker_->answers, "cancel ok ");
}
