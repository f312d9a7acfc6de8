#pragma once

#include "engine/ui/Menu.h"

/// A menu on something that the player drags: a release more than 5 points from where the touch began presses
/// nothing, and the drag can also reach what lies below.
class MenuExt : public eng::Menu {
 public:
  static MenuExt* createWithArray(const std::vector<eng::MenuItem*>& items) {
    return eng::create<MenuExt>(items);
  }

  /// Whether others hear the touches that the menu claims; to be set before the menu enters the scene.
  void setTouchSwallows(bool swallows) { swallows_ = swallows; }
  bool getTouchSwallows() const { return swallows_; }

  void registerWithTouchDispatcher() override;
  void onTouchEnded(eng::Touch* touch, eng::TouchEvent* event) override;

 private:
  bool swallows_ = true;
};
