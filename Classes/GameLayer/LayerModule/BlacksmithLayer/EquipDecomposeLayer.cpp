#include "GameLayer/LayerModule/BlacksmithLayer/EquipDecomposeLayer.h"

#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/BagLayer/InfoPanel.h"
#include "LocalizedString.h"
#include "engine/base/Log.h"

using namespace eng;

bool EquipDecomposeLayer::init() {
  constexpr float kWidth = 220, kHeight = 249;
  if (!EquipPickLayer::init({kWidth / 2, kHeight * 0.76f})) return false;
  Node* panel = getPanel();
  InfoPanel::addButton(panel, LocalizedString("分解", "分解"), kWidth * 0.3f, call(this, [] { log("分解"); }))
      ->setPositionY(kHeight / 2);
  NineSlice* arrow = NineSlice::createWithFrameName("item_arrow.png", {3, 5, 1, 1});
  arrow->setPreferredSize({55, 12});
  arrow->setRotation(90);
  arrow->setPosition(kWidth / 2, kHeight / 2);
  panel->addChild(arrow, 10);
  Label* hint = Label::create(LocalizedString("分解后可获得奥术精华，用于强化", ""),
                              {.size = 8, .box = {64, 30}, .align = Align::Center});
  hint->setPosition(kWidth * 0.7f, kHeight / 2);
  hint->setColor(colors::black);
  panel->addChild(hint);

  const Vec2 place{kWidth / 2, kHeight * 0.24f};
  Node* result = parts::sprite(panel, "tab1_image_bg.png", place);
  const Size size = result->getContentSize();
  parts::sprite(result, "item_gold.png", {size.width / 2, size.height / 2});
  count_ = parts::text(panel, "", place + Vec2{size.width / 2, 0}, 9, parts::kLeft);
  return true;
}
