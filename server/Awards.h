#pragma once

#include <ctime>
#include <vector>

namespace server {

/// The gifts for lord levels and recharged diamonds, and the daily draw.
struct Awards {
  std::vector<int> levels, recharges;  ///< claimed, from 1
  int days = 0;                        ///< logged in without a break
  time_t dayEnds = 0;                  ///< of the last one
  int drawn = 0;                       ///< on it
};

extern const struct Feature kAwards;

}  // namespace server
