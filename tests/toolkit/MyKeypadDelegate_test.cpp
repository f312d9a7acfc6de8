/*
 * Clicks the back key twice and answers the question about quitting with no, then with yes.
 */
#include "GameLayer/GeneralLayer/Spare/MyKeypadDelegate.h"

#include "tests/toolkit/Screen.h"

using namespace eng;

using BackKey = Screen;

TEST_F(BackKey, AsksBeforeTheGameEnds) {
  const Ref<MyKeypadDelegate> keys = new MyKeypadDelegate();
  keypad::add(keys.get());
  keypad::clickMenu();
  // Refusal comes first, since the director has ended after the other answer.
  for (const bool quits : {false, true}) {
    keypad::clickBack();
    frame(1);
    EXPECT_TRUE(shows("退出游戏？"));
    EXPECT_FALSE(Director::shared()->hasEnded());
    press(quits ? "确认" : "取消");
    frame(1);
    EXPECT_EQ(Director::shared()->hasEnded(), quits);
  }
}
