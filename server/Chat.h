#pragma once

#include <ctime>
#include <vector>

namespace server {

struct Call;

/// Whom a neighbour still answers in the chat.
struct Talk {
  time_t when = 0;
  std::vector<int> with = {};
};

/// Once after each login a neighbour says something to the world, so that a name to talk to is there.
void greet(const Call& call);

extern const struct Feature kChat;

}  // namespace server
