#pragma once

#include <limits>
#include <nlohmann/json_fwd.hpp>

#include "server/Commands.h"

namespace server {

/// A member of the player or the world in the world's file; `part` in `Parts.h` makes one.
template <class Owner>
struct Part {
  const char* name;
  std::function<void(nlohmann::json&, const Owner&)> write;
  std::function<void(const nlohmann::json&, Owner&)> read;
};

constexpr time_t kNever = std::numeric_limits<time_t>::max();

/// What happens to a player by itself. The world's clock shows the moment for which it was due, also when the
/// server only gets to it later, and the player is as he was then.
struct Due {
  time_t (*when)(const Player&);  ///< `kNever` when there is nothing to come
  void (*happen)(GameServer&, Player&);
};

/// All that one feature adds to the server. `Features.cpp` lists them.
struct Feature {
  std::vector<Command> commands = {};
  std::vector<Part<Player>> player = {};
  std::vector<Part<World>> world = {};
  std::vector<Due> dues = {};
  /// What grows steadily between two moments in which nothing else happened.
  void (*grow)(Player&, time_t from, time_t to) = nullptr;
};

const std::vector<const Feature*>& features();

}  // namespace server
