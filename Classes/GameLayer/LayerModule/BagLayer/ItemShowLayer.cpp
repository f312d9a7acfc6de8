/*
 * Lays out a tip whose height follows its text and puts it beside a node or onto a window. init
 * has to come first, because showOnWindow centres the tip by the size worked out there. Tips share
 * kTag, by which an earlier one is found and replaced.
 */
#include "GameLayer/LayerModule/BagLayer/ItemShowLayer.h"

#include <algorithm>

#include "GameLayer/GeneralLayer/UIHelper.h"
#include "engine/graphics/NineSlice.h"
#include "engine/text/Label.h"

using namespace eng;

bool ItemShowLayer::init(int id) {
  return init(GetGoodsName(id), GetGoodsDescribe(id));
}

bool ItemShowLayer::init(const std::string& title, const std::string& text, float roomBelow) {
  constexpr float kWidth = 130, kTitleRoom = 25, kMargin = 10;
  const float leastHeight = text.empty() ? 70 : 100;
  if (!Layer::init()) return false;
  takeTouches();

  // The box has a fixed width and height 0, so the wrapped text decides the height that is
  // measured next. A text 60 high needs 25 + 60 + 10 = 95 and gets the least height of 100; with
  // 36 of room below it gets 131.
  Label* description = Label::create(text, {.box = {kWidth - 2 * kMargin, 0}, .align = Align::Left});
  const float height =
      std::max(leastHeight, kTitleRoom + description->getContentSize().height + kMargin + roomBelow);
  setContentSize({kWidth, height});

  NineSlice* background = NineSlice::createWithFrameName("equip_show_layer_bg.png", {5, 5, 161, 174});
  background->setPreferredSize(getContentSize());
  background->setPosition(kWidth / 2, height / 2);
  addChild(background);

  Label* name = Label::create(title, 12);
  name->setPosition(kWidth / 2, height - 16);
  description->setAnchorPoint(0, 1);
  description->setPosition(kMargin, height - kTitleRoom);
  for (Label* label : {name, description}) {
    label->setColor(colors::black);
    addChild(label);
  }
  return true;
}

void ItemShowLayer::showOnScreen(const Node* node) {
  ShowBeside(this, node, kTag);
}

void ItemShowLayer::showOnWindow(Node* window, const Node* node, float rise) {
  const Size size = getContentSize();
  // The position is that of the tip's lower-left corner. For a tip of 130 by 100 and a rise of 35
  // the shift is -65 and -15, which puts its middle 35 above the node.
  setPosition(window->convertToNodeSpace(node->convertToWorldSpaceAR({})) +
              Vec2{-size.width / 2, rise - size.height / 2});
  // The old tip goes before this one is added, as both have the same tag.
  window->removeChildByTag(kTag);
  window->addChild(this, 10, kTag);
}

bool ItemShowLayer::onTouchBegan(Touch* touch, TouchEvent*) {
  if (!isTouchableAt(touch->getLocation())) return false;
  removeFromParent();
  return true;
}
