#pragma once

#include <ctime>
#include <vector>

#include "server/Values.h"

namespace server {

/// An army on its way; types and states as the game's `BattleType` and `BattleState`.
struct March {
  int type = 0, target = 0, state = 0;
  time_t begin = 0;  ///< of the leg that takes `seconds`
  int seconds = 0;
  int distance = 0;  ///< one way, for support
  ById<int> troops = {};

  time_t end() const { return begin + seconds; }
};

struct Marches {
  std::vector<March> out;
  ById<int> drops;  ///< the day on which each boss has last dropped something
};

extern const struct Feature kMarches;

}  // namespace server
