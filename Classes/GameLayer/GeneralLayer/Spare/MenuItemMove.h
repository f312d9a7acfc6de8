#pragma once

#include "GameLayer/GeneralLayer/MenuItemButton.h"

/// A button that sinks by one point while it is selected.
class MenuItemMove : public MenuItemButton {
 public:
  /// Takes what the button's does.
  template <class... Args>
  static MenuItemMove* itemFromFrameAndTitle(Args&&... args) {
    return make<MenuItemMove>(std::forward<Args>(args)...);
  }
  void selected() override;
  void unselected() override;
};
