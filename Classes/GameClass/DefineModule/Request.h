#pragma once

#include <utility>

#include "PublicFrame/NetworkFramework/NetCenter/CommandFields.h"

/// A request of the logged-in player to the game server; its fields are still to be written. `ask` and `send`
/// do it all in one call.
CommandMessage request(unsigned short group, unsigned short action);
/// The same for another target than the player, where docs/protocol.md names one.
CommandMessage request(unsigned short group, unsigned short action, int target);

/// Sends a request; the player waits behind the busy indicator until the answer comes. False, and he doesn't
/// wait, where it couldn't go out.
bool ask(CommandMessage message);
/// Sends a request for whose answer nobody waits.
bool send(CommandMessage message);

/// The same with these fields: `ask(0x1010, 16, i16(id), i32(count))`.
template <class... Fields>
bool ask(unsigned short group, unsigned short action, const Fields&... fields) {
  CommandMessage message = request(group, action);
  (write(message, fields), ...);
  return ask(std::move(message));
}

template <class... Fields>
bool send(unsigned short group, unsigned short action, const Fields&... fields) {
  CommandMessage message = request(group, action);
  (write(message, fields), ...);
  return send(std::move(message));
}
