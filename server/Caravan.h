#pragma once

#include <ctime>
#include <string>
#include <vector>

namespace server {

/// On its way to other players' cities. No screen of the game sends one out yet.
struct Caravan {
  std::string name;
  std::vector<int> players;  ///< nobody: it's at home
  time_t end = 0;
};

extern const struct Feature kCaravan;

}  // namespace server
