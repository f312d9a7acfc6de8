/*
 * Checks the short message that rises, fades and goes by itself, and lets touches through on its
 * way. Setting a message shows it at once, then the tests move the clock through its life of about
 * 0.6 s.
 */
#include "GameLayer/GeneralLayer/FlyUpMessageLayer.h"

#include "tests/toolkit/Screen.h"

using namespace eng;

using Toast = Screen;

TEST_F(Toast, FliesUpAndGoes) {
  FlyUpMessageLayer* toast = FlyUpMessageLayer::GetsharedInstance();
  toast->setMessage("A gift");
  EXPECT_TRUE(shows("A gift"));
  frame(0.3f);
  EXPECT_EQ(toast->getPosition(), (Vec2{240, 180}));
  EXPECT_NEAR(toast->getOpacity(), 127, 1);
  tap({240, 180});
  EXPECT_EQ(reachedBelow(), 1);
  frame(0.31f);
  EXPECT_FALSE(shows("A gift"));
}

TEST_F(Toast, TakesThePlaceOfTheOneBefore) {
  FlyUpMessageLayer::GetsharedInstance()->setMessage("Old");
  // Together with the 0.4 s below this is more than one life, so the new message would be gone if
  // it went on with the old one's time.
  frame(0.3f);
  FlyUpMessageLayer::GetsharedInstance()->setMessage("New");
  EXPECT_FALSE(shows("Old"));
  frame(0.4f);
  EXPECT_TRUE(shows("New"));
}

TEST_F(Toast, IsAsWideAsItsText) {
  for (const std::string text : {"Hi", "A much longer text on the plate"}) {
    FlyUpMessageLayer::GetsharedInstance()->setMessage(text);
    const auto any = [](auto*) { return true; };
    const float width = find<Label>(any)->getContentSize().width;
    // The plate reaches 10 points beyond the text at each side and stays centred on x = 50.
    EXPECT_EQ(find<NineSlice>(any)->getBoundingBox(), Rect(50 - width / 2 - 10, 0, width + 20, 40));
  }
}
