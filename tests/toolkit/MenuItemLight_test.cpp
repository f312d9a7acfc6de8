/*
 * Reads the middle pixel of a menu item to check how its selected picture changes the colour.
 */
#include "GameLayer/GeneralLayer/Spare/MenuItemImageLight.h"
#include "tests/support/OffscreenWindow.h"

using namespace eng;

namespace {

Sprite* plain(Color color) {
  Sprite* sprite = Sprite::create();
  sprite->setTextureRect({0, 0, 20, 20});
  sprite->setColor(color);
  return sprite;
}

}  // namespace

TEST(MenuItemLight, AddsItsSelectedPictureWhilePressed) {
  const OffscreenWindow window;
  auto* item = eng::create<MenuItemImageLight>(plain({0, 0, 9}), plain(colors::white), plain(colors::blue));
  item->setPosition(100, 100);
  const auto color = [&] { return colorAt(window.pictureOf(item), {100, 100}); };
  for (int press = 0; press < 2; ++press) {
    EXPECT_EQ(color(), (Color{0, 0, 9}));
    item->selected();
    // The white picture adds 244 to the channels of (0, 0, 9): 0 + 244 = 244 and 9 + 244 = 253.
    EXPECT_EQ(color(), (Color{244, 244, 253}));
    item->unselected();
  }
  item->setEnabled(false);
  // A disabled item gets no light from this call.
  item->selected();
  EXPECT_EQ(color(), colors::blue);
}
