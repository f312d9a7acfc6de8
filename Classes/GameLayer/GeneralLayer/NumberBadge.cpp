#include "GameLayer/GeneralLayer/NumberBadge.h"

#include "GameLayer/GeneralLayer/WindowParts.h"

using namespace eng;

void ShowBadge(Node* button, Vec2 place, int count) {
  constexpr int kBadge = 1001;
  Node* badge = button->getChildByTag(kBadge);
  if (!badge) {
    badge = parts::sprite(button, "tip_num_bg.png", place);
    badge->setTag(kBadge);
    const Size size = badge->getContentSize();
    parts::title(badge, "", "font_number.fnt", {size.width / 2, size.height / 2 - 0.8f})->setTag(kBadge);
  }
  badge->setVisible(count > 0);
  auto* label = badge->getChildByTag<BitmapLabel>(kBadge);
  label->setString(std::to_string(count));
  label->setScale(count > 99 ? 0.6f : 0.7f);
}
