#pragma once

#include <string>
#include <vector>

/// A caravan's trip to other players' cities.
struct BusinessInfo {
  std::string name;
  int secondsLeft = 0;
  std::vector<int> targets;  ///< player ids
};
