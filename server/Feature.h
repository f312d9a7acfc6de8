#pragma once

#include <limits>

#include "server/Commands.h"

namespace server {

constexpr time_t kNever = std::numeric_limits<time_t>::max();
constexpr int kDay = 24 * 3600;
/// The client's clock may be so much ahead: what is over there must be over here.
constexpr int kClocksDiffer = 2;

/// What happens to a player by itself. The world's clock shows the moment for which it was due, also when the
/// server only gets to it later, and the player is as he was then.
struct Due {
  time_t (*when)(const Player&);  ///< `kNever` when there is nothing to come
  void (*happen)(GameServer&, Player&);
};

/// All that one feature adds to the server. `Features.cpp` lists them.
struct Feature {
  std::vector<Command> commands = {};
  std::vector<Due> dues = {};
  /// What grows steadily between two moments in which nothing else happened.
  void (*grow)(Player&, time_t from, time_t to) = nullptr;
};

const std::vector<const Feature*>& features();

}  // namespace server
