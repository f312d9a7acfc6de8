#pragma once

#include <string>

#include "GameLayer/GeneralLayer/Spare/MenuItemLight.h"

/// The same of picture files.
class MenuItemImageLight : public LightUp<eng::MenuItemImage> {
 public:
  static MenuItemImageLight* itemFromNormalImage(const std::string& normal, const std::string& selected,
                                                 const std::string& disabled, eng::MenuHandler handler) {
    using eng::Sprite;
    return eng::create<MenuItemImageLight>(Sprite::createWithFile(normal), Sprite::createWithFile(selected),
                                           Sprite::createWithFile(disabled), std::move(handler));
  }
};
