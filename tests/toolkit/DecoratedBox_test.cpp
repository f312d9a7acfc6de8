/*
 * Draws boxes made from a picture of nine cells into an offscreen window and reads back which cell
 * shows at which place. The fixture saves the picture in a temporary writable folder, from where
 * the boxes load it by name. cellsOf() turns the colours at the chosen places into a string to
 * compare. The last test makes textures from texts and looks at their sizes only.
 */
#include "GameLayer/GeneralLayer/DecoratedBox.h"

#include "GameLayer/GeneralLayer/Spare/GenTexture2D.h"
#include "tests/support/OffscreenWindow.h"
#include "tests/support/PackedResources.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

/// 3 × 3 cells of 10 × 10 points; each has its column in red and its row, from the top, in green.
class Drawn : public testing::Test {
 protected:
  Drawn() {
    Image image{60, 60, std::vector<uint8_t>(60 * 60 * 4, 255)};
    // A cell is 20 pixels wide and high. The pixel at column 25, row 45 gets red 100 * (25 / 20) =
    // 100 and green 100 * (45 / 20) = 200, which reads as cell "12". Blue stays at 255 in every
    // cell.
    for (int i = 0; i < 60 * 60; ++i) {
      image.pixels[size_t(i) * 4] = uint8_t(100 * (i % 60 / 20));
      image.pixels[size_t(i) * 4 + 1] = uint8_t(100 * (i / 60 / 20));
    }
    image.save(folder_.path() + "box.png");
  }
  /// The cells from which the box takes its colours at these places, rows from the top: "00 10 20 / 01 …".
  std::string cellsOf(Node* box, const std::vector<float>& xs, const std::vector<float>& ys) {
    box->setAnchorPoint(0, 0);
    box->setPosition(50, 50);
    const Image picture = window_.pictureOf(box);
    std::string cells;
    // The heights count from the bottom and the string from the top, so the rows run backwards.
    // The check comes before the decrement, which lets the unsigned counter end at 0.
    for (size_t row = ys.size(); row-- > 0;) {
      for (const float x : xs) {
        const Color color = colorAt(picture, {50 + x, 50 + ys[row]});
        // The cells have full blue, so less of it means that the box left this place empty.
        cells += color.b < 255 ? "-- " : std::to_string(color.r / 100) + std::to_string(color.g / 100) + " ";
      }
      if (row) cells += "/ ";
    }
    return cells;
  }

  const OffscreenWindow window_;
  const PackedResources resources_;
  const WritableFolder folder_;
};

}  // namespace

// A box takes as many whole cells as fit: 49 × 32 becomes 40 × 30, with the middle column repeated
// between the outer ones. A single row is the top one of the picture. A width of 9 has no room for
// a cell, so nothing is drawn.
TEST_F(Drawn, BoxesOfWholeCells) {
  const struct {
    Size asked, made;
    const char* cells;
  } cases[] = {
      {{49, 32}, {40, 30}, "-- -- -- -- -- / 00 10 10 20 -- / 01 11 11 21 -- / 02 12 12 22 -- "},
      {{30, 10}, {30, 10}, "-- -- -- -- -- / -- -- -- -- -- / -- -- -- -- -- / 00 10 20 -- -- "},
      {{10, 20}, {10, 20}, "-- -- -- -- -- / -- -- -- -- -- / 00 -- -- -- -- / 02 -- -- -- -- "},
      {{9, 20}, {0, 20}, "-- -- -- -- -- / -- -- -- -- -- / -- -- -- -- -- / -- -- -- -- -- "},
  };
  for (const auto& it : cases) {
    DecoratedBox* box = DecoratedBox::decoratedBoxWithFile("box.png", it.asked.width, it.asked.height);
    EXPECT_EQ(box->getContentSize(), it.made);
    EXPECT_EQ(cellsOf(box, {0, 10, 20, 30, 40}, {0, 10, 20, 30}), it.cells);
  }
}

// This box keeps the size asked for by stretching its middle: x = 15 and x = 60 both show column
// 1, y = 15 and y = 25 both row 1. A missing picture still gives a box, one that draws nothing.
TEST_F(Drawn, StretchedBoxes) {
  DecoratedBox* box = DecoratedBox::newDecoratedBoxWithFile("box.png", 75, 40);
  EXPECT_EQ(cellsOf(box, {5, 15, 60, 70}, {5, 15, 25, 35}),
            "00 10 10 20 / 01 11 11 21 / 01 11 11 21 / 02 12 12 22 ");
  EXPECT_EQ(cellsOf(DecoratedBox::newDecoratedBoxWithFile("missing.png", 75, 40), {5}, {5}), "-- ");
}

// Without a size the texture is as large as its text, with one it has exactly that size. An empty
// text gives no texture, and the call returns false.
TEST_F(Drawn, TextsAsTextures) {
  const Ref<GenTexture2D> text = new GenTexture2D(), boxed = new GenTexture2D();
  const Ref<Texture> copy = new Texture();
  EXPECT_TRUE(text->initWithString("城堡", "HYb1gj", 20, copy));
  EXPECT_GT(text->getContentSize().width, 20);
  EXPECT_EQ(copy->getContentSize(), text->getContentSize());
  EXPECT_TRUE(boxed->initWithString("城堡", {100, 60}, Align::Right, "HYb1gj", 20));
  EXPECT_EQ(boxed->getContentSize(), (Size{100, 60}));
  EXPECT_FALSE(Ref<GenTexture2D>(new GenTexture2D())->initWithString("", "HYb1gj", 20));
}
