#include "GameLayer/GeneralLayer/WindowParts.h"

using namespace eng;

namespace parts {

template <class T>
static T* put(Node* parent, T* part, Vec2 place, Vec2 anchor = kMiddle) {
  part->setAnchorPoint(anchor);
  part->setPosition(place);
  parent->addChild(part);
  return part;
}

Sprite* sprite(Node* parent, const std::string& frame, Vec2 place, float scale) {
  Sprite* sprite = put(parent, Sprite::createWithFrameName(frame), place);
  sprite->setScale(scale);
  return sprite;
}

LabelTTFAutoResize* text(Node* parent, const std::string& text, Vec2 place, float size, Vec2 anchor) {
  auto* label = put(parent, LabelTTFAutoResize::create(text, "HYb1gj", size), place, anchor);
  label->setColor(colors::black);
  return label;
}

BitmapLabel* title(Node* parent, const std::string& text, const char* font, Vec2 place, Vec2 anchor) {
  return put(parent, BitmapLabel::create(text, font), place, anchor);
}

NineSlice* panel(Node* parent, Vec2 middle, Size size) {
  NineSlice* panel = put(parent, NineSlice::createWithFile("info_white_bg.png", {30, 35, 2, 2}), middle);
  panel->setPreferredSize(size);
  return panel;
}

MenuItemButton* button(Menu* menu, const std::string& name, Vec2 place, MenuHandler handler,
                       const char* title, float titleSize) {
  const std::string frame = name + ".png", disabled = title ? name + "_gray.png" : frame;
  auto* button = MenuItemButton::itemFromFrameAndTitle(frame.c_str(), frame.c_str(), disabled.c_str(), title,
                                                       titleSize, std::move(handler));
  button->setEnableScaleAction(true);
  return put(menu, button, place);
}

}  // namespace parts
