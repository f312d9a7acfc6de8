#pragma once

#include <utility>

#include "PublicFrame/NetworkFramework/NetCenter/CommandFields.h"

// Requests of the logged-in player to the game server: `ask(0x1010, 16, i16(id), i32(count))`.

/// Another target than the player, where docs/protocol.md names one: `ask(request(0x1010, 11, target),
/// i32(id))`.
CommandMessage request(unsigned short group, unsigned short action, int target);
CommandMessage request(unsigned short group, unsigned short action);

/// Sends a request; the player waits behind the busy indicator until the answer comes. False, and he doesn't
/// wait, where it couldn't go out.
bool ask(CommandMessage message);
/// Sends a request for whose answer nobody waits.
bool send(CommandMessage message);

template <class... Fields>
bool ask(CommandMessage message, const Fields&... fields) {
  (write(message, fields), ...);
  return ask(std::move(message));
}
template <class... Fields>
bool send(CommandMessage message, const Fields&... fields) {
  (write(message, fields), ...);
  return send(std::move(message));
}

template <class... Fields>
bool ask(unsigned short group, unsigned short action, const Fields&... fields) {
  return ask(request(group, action), fields...);
}
template <class... Fields>
bool send(unsigned short group, unsigned short action, const Fields&... fields) {
  return send(request(group, action), fields...);
}
