#pragma once

#include <optional>

#include "engine/base/NotificationCenter.h"
#include "engine/scene/Node.h"
#include "engine/touch/TouchDispatcher.h"

// How an open window, a page or a list follows the player's data, whoever changes it.

/// Calls `show`, a method or a function, now, when messages of the server have come, and every half second
/// while the node is on the screen: for texts, bars and what is enabled. While a finger presses, it waits
/// until that is over, or the finger would meet something else than it was put on.
template <class T, class Show>
void follow(T* node, Show show) {
  const eng::Callback<> showNow = eng::call(node, std::move(show));
  showNow();
  const auto refresh = [showNow] {
    if (!eng::TouchDispatcher::shared()->isPressing()) showNow();
  };
  node->schedule(eng::call(node, refresh), 0.5f);
  for (const char* event : {"MESSAGES_CAME", eng::kTouchEnded})
    eng::NotificationCenter::shared()->observe(event, eng::call(node, refresh));
}

/// Calls `show` now, and again only when `read` returns something else than before: for rows, buttons and
/// pictures, which are made anew. So the player's choice and the finger on a button stay.
///
///     follow(this, [] { return playerData<GiftData>()->getOpenGifts(); }, &GiftsLayer::showRows);
template <class T, class Read, class Show>
void follow(T* node, Read read, Show show) {
  const auto readNow = [node, read] {
    if constexpr (std::is_member_function_pointer_v<Read>) {
      return (node->*read)();
    } else {
      return read();
    }
  };
  using Value = decltype(readNow());
  const eng::Callback<const Value&> changed = eng::call(node, std::move(show));
  follow(node, [readNow, changed, shown = std::optional<Value>()]() mutable {
    if (Value value = readNow(); shown != value) {
      shown = std::move(value);
      changed(*shown);
    }
  });
}
