/*
 * Checks text from line breaking through measuring to drawn pixels, for Label and for BitmapLabel.
 * Breaking and measuring need no window. The drawing tests render into an OffscreenWindow and look
 * for colours in the picture, so they don't depend on exact glyph shapes.
 */
#include "engine/text/Label.h"

#include <gtest/gtest.h>

#include <map>

#include "engine/base/Text.h"
#include "engine/text/BitmapLabel.h"
#include "engine/text/LineBreaker.h"
#include "tests/support/OffscreenWindow.h"
#include "tests/support/PackedResources.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

TEST(Label, BreaksLinesAtBlanksAndBetweenChineseCharacters) {
  struct Case {
    const char* text;
    float width;  // each character is 1 wide
    bool breakWords;
    std::vector<std::string> lines;
  };
  // Blanks at a break are dropped, while a leading one stays. With width 4, "城堡升级。" could hold
  // four characters, but the full stop may not begin a line, so 级 goes down with it. Without
  // breakWords a word that is too wide keeps a line to itself, and width 0 means no limit.
  const Case cases[] = {
      {"ab cd", 0, true, {"ab cd"}},
      {"ab\n\ncd\n", 0, true, {"ab", "", "cd", ""}},
      {"ab  cd ef", 5, true, {"ab", "cd ef"}},
      {"城堡升级", 3, true, {"城堡升", "级"}},
      {"城堡升级。", 4, true, {"城堡升", "级。"}},
      {"ab城cd", 4, true, {"ab城", "cd"}},
      {"a bcdefg", 3, true, {"a", "bcd", "efg"}},
      {"a bcdefg h", 3, false, {"a", "bcdefg", "h"}},
      {"+1200", 1, false, {"+1200"}},
      {" abcd", 2, true, {" a", "bc", "d"}},
      {"", 3, true, {}},
  };
  for (const Case& c : cases) {
    const std::u32string text = decodeUtf8(c.text);
    std::vector<std::string> lines;
    for (const TextLine& line : breakLines(
             text, [](char32_t) { return 1.f; }, c.width, c.breakWords)) {
      lines.push_back(encodeUtf8(text.substr(line.begin, line.end - line.begin)));
      EXPECT_EQ(line.width, line.end - line.begin) << c.text;
    }
    EXPECT_EQ(lines, c.lines) << c.text;
  }
}

// There is no window here, so none of this can make a texture.
TEST(Label, HasItsSizeAsSoonAsTheTextIsSet) {
  TextStyle style;
  style.size = 10;
  Label* label = Label::create("城", style);
  const Size one = label->getContentSize();
  EXPECT_NEAR(one.width, 10, 0.01);
  EXPECT_GT(one.height, 10);

  const auto sizeOf = [&](const std::string& text, Size box) {
    style.box = box;
    label->setStyle(style);
    label->setString(text);
    return label->getContentSize();
  };
  EXPECT_EQ(sizeOf("", {}), Size{});
  // The widest line sets the width: two characters on the first line, one on the second.
  EXPECT_EQ(sizeOf("城堡\n城", {}), (Size{2 * one.width, 2 * one.height}));
  EXPECT_EQ(sizeOf("城\xE5\x9F", {}), one);    // cut in mid-character
  EXPECT_EQ(sizeOf("城\U000F0000", {}), one);  // a character that the font doesn't have
  // Each character is 10 wide, so 25 holds two and a third would need 30: four characters make two
  // lines. A box height of 0 lets the text decide.
  EXPECT_EQ(sizeOf("城堡升级", {25, 0}), (Size{25, 2 * one.height}));
  EXPECT_EQ(sizeOf("城堡升级", {25, 100}), (Size{25, 100}));
  // A box exactly as wide as the text must not wrap it through rounding.
  EXPECT_EQ(sizeOf("城堡", {2 * one.width, 0}).height, one.height);
  EXPECT_EQ(sizeOf("", {25, 20}), (Size{25, 20}));

  style = {};
  style.font = "no such font";
  style.size = 10;
  // An unknown font gives the same size as the default one, so it falls back on that.
  EXPECT_EQ(measureText("城", style), one);
}

TEST(Label, IsSharpWhateverItsPlaceAndTheScaleOfItsWindow) {
  const OffscreenWindow window(720, 405);
  // How many pixels have which value: the same for a picture moved by whole pixels, another for a blurred
  // one.
  const auto valuesAt = [&](Vec2 position, float size, float windowScale) {
    Node* parent = Node::create();
    parent->setScale(windowScale);
    Label* label = Label::create("城堡 Wall 12", size);
    // Undoes the parent's scale, so that the text lands on the same spot: at 0.5, position 200 and
    // size 24 come out as 100 and 12.
    label->setPosition(position * (1 / windowScale));
    parent->addChild(label);
    window.pictureOf(parent);  // a text is made anew once its size rests
    std::map<int, int> counts;
    for (const uint8_t value : window.pictureOf(parent).pixels) ++counts[value];
    return counts;
  };
  const auto expected = valuesAt({100, 100}, 12, 1);
  // An empty picture would have hardly any different values and would make the comparisons below
  // meaningless.
  EXPECT_GT(expected.size(), 10u);
  EXPECT_EQ(expected, valuesAt({100.3f, 99.6f}, 12, 1));
  EXPECT_EQ(expected, valuesAt({100, 100}, 24, 0.5f));
}

TEST(Label, ShadowAndOutlineHaveTheirOwnColours) {
  const OffscreenWindow window;
  TextStyle style;
  style.size = 40;
  Label* label = Label::create("一", style);  // one bar across
  label->setPosition(100, 100);
  label->setColor(colors::red);
  // Walks down one column through the bar in half steps. Only an exact match counts, so blended
  // edge pixels don't.
  const auto barHas = [&](Color color) {
    const Image picture = window.pictureOf(label);
    for (float y = 60; y < 140; y += 0.5f) {
      if (colorAt(picture, {100, y}) == color) return true;
    }
    return false;
  };
  EXPECT_TRUE(barHas(colors::red));
  EXPECT_FALSE(barHas(colors::blue));
  label->setShadow({0, -10}, 1, 0, colors::blue);
  EXPECT_TRUE(barHas(colors::red));
  EXPECT_TRUE(barHas(colors::blue));
  // A blur of 8 thins the shadow so much that no pixel keeps the pure blue.
  label->setShadow({0, -10}, 1, 8, colors::blue);  // no longer the text's own picture
  EXPECT_TRUE(barHas(colors::red));
  EXPECT_FALSE(barHas(colors::blue));
  label->setShadow({}, 0, 0);
  EXPECT_FALSE(barHas(colors::blue));
  style.outline = 2;
  style.outlineColor = colors::green;
  label->setStyle(style);
  EXPECT_TRUE(barHas(colors::red));
  EXPECT_TRUE(barHas(colors::green));
}

TEST(BitmapLabel, KeepsWideWordsWholeAndSurvivesBrokenFonts) {
  const WritableFolder folder;
  // Sizes come out at half the file's numbers: glyph 49, the "1", advances 6, the blank 4, and a
  // line is 10 high. The page doesn't exist, yet the text can still be measured.
  folder.put("fonts/number.fnt",
             "font 20\npage missing.png\nglyph 49 0 0 10 16 0 0 12\nglyph 32 0 0 0 0 0 0 8\n");
  folder.put("broken.fnt", "font 20\nglyph 49 zero\n");
  struct Case {
    const char* text;
    const char* font;
    float width;
    Size size;
  };
  // "11 1" would need 6 + 6 + 4 + 6 = 22, more than 14, so it wraps and takes the width given.
  // "111" has no blank and stays whole at 18 even for width 1. The character the font lacks takes
  // no room.
  const Case cases[] = {
      {"111", "fonts/number.fnt", 1, {18, 10}},
      {"11 1", "fonts/number.fnt", 14, {14, 20}},
      {"1\uE0001", "fonts/number.fnt", 0, {12, 10}},
      {"1\n1", "fonts/number.fnt", 0, {6, 20}},
      {"", "fonts/number.fnt", 0, {}},
      {"111", "broken.fnt", 0, {}},
      {"111", "no such font.fnt", 0, {}},
  };
  for (const Case& c : cases) {
    const BitmapLabel* label = BitmapLabel::create(c.text, c.font, c.width);
    EXPECT_EQ(label->getContentSize(), c.size) << c.text << " in " << c.font;
    // The text is kept even when the font can't be read.
    EXPECT_EQ(label->getString(), c.text);
  }
}

TEST(BitmapLabel, DrawsWhatItsFontLacksFromTheTTFFont) {
  const OffscreenWindow window;
  const PackedResources resources;
  const auto sizeOf = [](const char* text) {
    return BitmapLabel::create(text, "font_chn_20.fnt")->getContentSize();
  };
  // The bitmap font has the first character but not the second; mixing them must neither change
  // the line's height nor lose any width.
  const Size known = sizeOf("城"), lacking = sizeOf("龘"), both = sizeOf("城龘");
  EXPECT_NEAR(lacking.width, known.width, 1);
  EXPECT_FLOAT_EQ(both.width, known.width + lacking.width);
  EXPECT_EQ(both.height, known.height);

  BitmapLabel* label = BitmapLabel::create("龘", "font_chn_20.fnt");
  label->setPosition(100, 100);
  label->setScale(4);
  label->setColor(colors::red);
  const Image picture = window.pictureOf(label);
  // The strongest red in the area tells the filled strokes from their outline.
  int red = 0;
  for (float x = 80; x < 120; x += 0.5f)
    for (float y = 80; y < 120; y += 0.5f) red = std::max<int>(red, colorAt(picture, {x, y}).r);
  EXPECT_GT(red, 150) << "the outline is darker";
}
