#pragma once

#include <ctime>
#include <vector>

namespace server {

struct Player;

/// A value that holds for a time.
struct Effect {
  int goods = 0;
  int target = 1;  ///< 1 city, 2 army
  std::vector<int> properties;
  int during = 0, afterwards = 0;
  time_t begin = 0;
  int seconds = 0;
};

/// From then on, in place of one that holds the same value.
void startEffect(Player& player, Effect effect, time_t begin);
/// Before its time; nothing when none of these goods runs.
void endEffect(Player& player, int goods);

extern const struct Feature kEffects;

}  // namespace server
