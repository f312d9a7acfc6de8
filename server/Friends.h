#pragma once

#include <set>

namespace server {

struct Friends {
  std::set<int> players;
  std::set<int> askers;  ///< who waits for his answer
};

extern const struct Feature kFriends;

}  // namespace server
