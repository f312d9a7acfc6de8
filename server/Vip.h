#pragma once

#include <ctime>
#include <set>

namespace server {

struct Player;

/// A VIP membership. Each of its days brings points, from which the level follows; after it they fade.
struct Vip {
  time_t begin = 0, end = 0;
  int points = 0;
  time_t nextDay = 0;      ///< when points come or go again; 0 when they don't
  bool isRunning = false;  ///< the player hasn't heard yet that it is over
  std::set<int> gifts = {};  ///< that were taken, each once for ever

  bool isActive(time_t now) const { return now < end; }
};

/// From now on, or behind what is left.
void extendVip(Player& player, time_t now, int seconds);
/// A benefit (`VIP_Bonus`); 0 for who is no VIP.
int vipBonus(const Player& player, time_t now, int benefit);

extern const struct Feature kVip;

}  // namespace server
