/*
 * Feeds a bar with present and next values and reads back the lengths of its coloured strips and
 * its texts. The strips are of one class, so they are told apart by their texture.
 */
#include "GameLayer/GeneralLayer/ProgressBarLayer.h"

#include "tests/toolkit/Screen.h"

using namespace eng;

namespace {

class Bars : public Screen {
 protected:
  /// Of the bar with this picture; 0 where it can't be seen.
  static float lengthOf(const char* file, Node* bar) {
    const auto fits = [&](NineSlice* it) {
      return it->getSpriteFrame()->getTexture() == TextureCache::shared()->find(file);
    };
    const NineSlice* found = find<NineSlice>(fits, bar);
    return found ? found->getContentSize().width : 0;
  }
};

}  // namespace

TEST_F(Bars, ShowNowAndNext) {
  ProgressBarLayer* bar = ProgressBarLayer::create({102, 21}, 0, 0, 0);
  scene()->addChild(bar);
  // The strips share 100 of the 102 points: 50 of 200 gives a yellow 25, and the next value of 100
  // a green 50. A maximum of 0 leaves both without length.
  const struct {
    double current, maximum, next;
    float yellow, green;
  } cases[] = {{50, 200, 100, 25, 50}, {0, 200, 100, 0, 50}, {50, 100, 0, 50, 0}, {5, 0, 7, 0, 0}};
  for (const auto& it : cases) {
    bar->updateProgress(it.current, it.maximum, it.next);
    EXPECT_FLOAT_EQ(lengthOf("progress_bar_yellow.png", bar), it.yellow) << it.current;
    EXPECT_FLOAT_EQ(lengthOf("progress_bar_green.png", bar), it.green) << it.current;
    EXPECT_FLOAT_EQ(lengthOf("progress_bar_bg.png", bar), 102);
  }
  EXPECT_FALSE(find<BitmapLabel>([](auto*) { return true; }));
}

TEST_F(Bars, SayTheirValues) {
  ProgressBarLayer* bar = ProgressBarLayer::create({170, 21}, 12.7, 100, 16.3, "攻击");
  scene()->addChild(bar);
  EXPECT_TRUE(shows("攻击:"));
  EXPECT_TRUE(shows("12"));
  // 16.3 - 12.7 = 3.6 is cut to 3; cutting the values first would give 16 - 12 = 4.
  EXPECT_TRUE(shows("+3"));
  const auto difference = [](const std::string& text) {
    return find<BitmapLabel>([&](const BitmapLabel* it) { return it->getString() == text; });
  };
  const float place = difference("+3")->getPositionX();
  bar->updateProgress(1234, 2000, 1230);
  ASSERT_TRUE(difference("-4"));
  // 1234 is longer than 12 and pushes the difference to the right.
  EXPECT_GT(difference("-4")->getPositionX(), place);
}
