#pragma once

#include <ctime>
#include <vector>

namespace server {

/// The equipment that the smith sells now, and since when.
struct Smith {
  time_t since = 0;
  std::vector<int> offer;
};

extern const struct Feature kSmith;

}  // namespace server
