#pragma once

#include "GameLayer/GeneralLayer/LabelTTFAutoResize.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "engine/graphics/NineSlice.h"
#include "engine/ui/Menu.h"

// What windows that are built in code are made of. Each part is put where it belongs and returned, for what
// is special about it.

namespace parts {

constexpr eng::Vec2 kLeft{0, 0.5f}, kMiddle{0.5f, 0.5f}, kRight{1, 0.5f};  // anchors

eng::Sprite* sprite(eng::Node* parent, const std::string& frame, eng::Vec2 place, float scale = 1);
/// Black text.
LabelTTFAutoResize* text(eng::Node* parent, const std::string& text, eng::Vec2 place, float size = 12,
                         eng::Vec2 anchor = kMiddle);
/// Text in one of the bitmap fonts.
eng::BitmapLabel* title(eng::Node* parent, const std::string& text, const char* font, eng::Vec2 place,
                        eng::Vec2 anchor = kMiddle);
/// A light panel for a list.
eng::NineSlice* panel(eng::Node* parent, eng::Vec2 middle, eng::Size size);
/// A button that grows while it is pressed. One with a title has the picture "<name>_gray" for when it is
/// disabled.
MenuItemButton* button(eng::Menu* menu, const std::string& name, eng::Vec2 place, eng::MenuHandler handler,
                       const char* title = nullptr, float titleSize = 12);

}  // namespace parts
