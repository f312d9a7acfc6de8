#pragma once

#include "engine/scene/Layer.h"
#include "engine/ui/MenuItem.h"

namespace eng {

/// Items that are pressed one at a time. It claims a touch only where an enabled, visible item lies under it.
class Menu : public Layer {
 public:
  ENG_CREATE(Menu)
  bool init() override;
  bool init(const std::vector<MenuItem*>& items);

  void setEnabled(bool enabled) { enabled_ = enabled; }
  bool isEnabled() const { return enabled_; }
  /// Side by side, centred on the menu's origin.
  void alignItemsHorizontally(float gap = 5);

  bool onTouchBegan(Touch* touch, TouchEvent* event) override;
  void onTouchMoved(Touch* touch, TouchEvent* event) override;
  void onTouchEnded(Touch* touch, TouchEvent* event) override;
  void onTouchCancelled(Touch* touch, TouchEvent* event) override;
  void onExit() override;

 protected:
  enum class State { Waiting, Tracking };
  /// The topmost item that the touch could press.
  virtual MenuItem* itemForTouch(Touch* touch) const;
  State state_ = State::Waiting;
  Ref<MenuItem> selectedItem_;

 private:
  /// Ends the touch and returns the item that was pressed.
  Ref<MenuItem> endTouch();
  bool enabled_ = true;
};

}  // namespace eng
