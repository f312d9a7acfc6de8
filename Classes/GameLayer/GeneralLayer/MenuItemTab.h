#pragma once

#include "GameLayer/GeneralLayer/MenuItemButton.h"

/// A button with a larger title. Tab bars light the chosen one with `selected()` and keep it from being
/// pressed with `setEnabled(false)`.
class MenuItemTab : public MenuItemButton {
 public:
  /// Takes what the button's does.
  template <class... Args>
  static MenuItemTab* itemFromFrameAndTitle(Args&&... args) {
    return make<MenuItemTab>(std::forward<Args>(args)...);
  }
  bool initFromFrameAndTitle(const char* normal, const char* selected, const char* disabled,
                             const char* title, float size, eng::MenuHandler handler,
                             eng::Color color) override;
};
