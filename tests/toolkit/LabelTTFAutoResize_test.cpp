/*
 * Checks the measures of a label that is laid out larger than asked and scaled down again, and the
 * colours of its shadows. The second test draws the label after each change and names the colours
 * it finds, which tells what effects are on.
 */
#include "GameLayer/GeneralLayer/LabelTTFAutoResize.h"

#include "tests/support/OffscreenWindow.h"
#include "tests/support/PackedResources.h"

using namespace eng;

TEST(LabelTTFAutoResize, IsLaidOutLargerAndDrawnSmaller) {
  const PackedResources resources;
  const OffscreenWindow window;  // 480 points wide
  const auto* label = LabelTTFAutoResize::create("城墙", Size{100, 20}, Align::Left, "HYb1gj", 0);
  EXPECT_EQ(label->getStyle().size, 18);
  // The box grows by half, from 100 × 20 to 150 × 30, and the scale of 2 / 3 brings it back to the
  // size asked for. The font size of 0 becomes 18 in the larger layout.
  EXPECT_EQ(label->getContentSize(), (Size{150, 30}));
  EXPECT_FLOAT_EQ(label->getScale(), 2 / 3.f);
}

TEST(LabelTTFAutoResize, ShadowAndOutlineKeepTheirColorsAndFollowTheText) {
  const PackedResources resources;
  const OffscreenWindow window;
  const auto colorsOf = [&](LabelTTFAutoResize* label) {
    label->setPosition(100, 100);
    const Image picture = window.pictureOf(label);
    struct {
      bool red = false, green = false, blue = false;
    } seen;
    for (size_t i = 0; i < picture.pixels.size(); i += 4) {
      const uint8_t* pixel = &picture.pixels[i];
      // One channel must be strong and another weak, so white counts as none of the three colours.
      seen.red |= pixel[0] > 200 && pixel[1] < 50;
      seen.green |= pixel[1] > 200 && pixel[0] < 50;
      seen.blue |= pixel[2] > 200 && pixel[0] < 50;
    }
    return std::string(seen.red ? "red " : "") + (seen.green ? "green " : "") + (seen.blue ? "blue " : "");
  };
  LabelTTFAutoResize* label = LabelTTFAutoResize::create("", "HYb1gj", 30);
  // The shadow is set before there is a text and before the label turns red. It must appear with
  // the later text and keep its green.
  label->TextShadow(colors::green, 4, 4);
  label->setColor(colors::red);
  EXPECT_EQ(colorsOf(label), "");
  label->setString("墙");
  EXPECT_EQ(colorsOf(label), "red green ");
  label->EnableShadow(false);
  EXPECT_EQ(colorsOf(label), "red ");
  label->EnableShadow(true);
  EXPECT_EQ(colorsOf(label), "red green ");
  // The inverted shadow takes the place of the plain one, which doesn't come back when the
  // inverted one ends.
  label->EnableInvertedShadow(3, colors::blue);
  EXPECT_EQ(colorsOf(label), "red blue ");
  label->DisableInvertedShadow();
  EXPECT_EQ(colorsOf(label), "red ");
}
