#pragma once

#include "engine/base/Callback.h"

namespace eng {

/// Hears the phone's keys; on a desktop Escape and the menu key.
class KeypadListener {
 public:
  virtual ~KeypadListener() = default;
  virtual void keyBackClicked() {}
  virtual void keyMenuClicked() {}
};

namespace keypad {

/// Listeners are objects, held weakly, each at most once.
void add(const Listener<KeypadListener>& listener);
void remove(Object* listener);
/// The host's side.
void clickBack();
void clickMenu();

}  // namespace keypad
}  // namespace eng
