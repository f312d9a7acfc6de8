#pragma once

#include <optional>

#include "engine/base/NotificationCenter.h"
#include "engine/scene/Node.h"

// How an open window, a page or a list follows the player's data, whoever changes it.

/// Calls `show`, a method or a function, now, when messages of the server have come, and every half second
/// while the node is on the screen: for texts, bars and what is enabled.
template <class T, class Show>
void follow(T* node, Show show) {
  const eng::TimerHandler handler = eng::call(node, std::move(show));
  handler(0);
  node->schedule(handler, 0.5f);
  eng::NotificationCenter::shared()->observe("MESSAGES_CAME", eng::call(node, [handler] { handler(0); }));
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
