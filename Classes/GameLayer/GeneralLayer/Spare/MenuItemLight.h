#pragma once

#include "GameLayer/GeneralLayer/MenuItemButton.h"

/// A button of the kind `Button` that lights up while it is pressed: its selected picture is added to the
/// normal one instead of taking its place.
template <class Button>
class LightUp : public Button {
 protected:
  void refreshImages() override {
    Button::refreshImages();
    auto* light = dynamic_cast<eng::Sprite*>(this->getSelectedImage());
    if (!light || !light->isVisible()) return;
    light->setColor({244, 244, 244});
    light->setBlend(eng::Blend::Additive);
    if (this->getNormalImage()) this->getNormalImage()->setVisible(true);
  }
};

class MenuItemLight : public LightUp<MenuItemButton> {
 public:
  /// Takes what the button's does.
  template <class... Args>
  static MenuItemLight* itemFromFrameAndTitle(Args&&... args) {
    return make<MenuItemLight>(std::forward<Args>(args)...);
  }
};
