#include "engine/touch/Keypad.h"

#include <algorithm>
#include <vector>

namespace eng::keypad {

namespace {

using Listeners = std::vector<Listener<KeypadListener>>;

Listeners& listeners() {
  static auto* it = new Listeners();
  return *it;
}

void click(void (KeypadListener::*key)()) {
  const Listeners now = listeners();
  for (const auto& listener : now) {
    const Ref<Object> alive(listener.object());
    // Another may have sent it away meanwhile.
    if (alive &&
        std::ranges::find(listeners(), alive.get(), &Listener<KeypadListener>::object) != listeners().end())
      (listener.get()->*key)();
  }
}

}  // namespace

void add(const Listener<KeypadListener>& listener) {
  remove(listener.object());
  listeners().push_back(listener);
}

void remove(Object* listener) {
  std::erase_if(listeners(), [&](const auto& l) { return !l || l.object() == listener; });
}

void clickBack() {
  click(&KeypadListener::keyBackClicked);
}

void clickMenu() {
  click(&KeypadListener::keyMenuClicked);
}

}  // namespace eng::keypad
