#pragma once

#include <ctime>
#include <set>

namespace server {

struct Player;
class World;

/// Somebody to fight where few people play: the server gives his commands itself, as a player would.
struct Opponent {
  time_t turn = 0;     ///< when he looks after his city next; 0 for people
  time_t nextWar = 0;  ///< he declares none before
  std::set<int> felledBy = {};  ///< whose city he may fell too, once

  bool isOne() const { return turn != 0; }
};

/// The defender's city has fallen.
void rememberFall(Player& attacker, Player& defender);

extern const struct Feature kOpponents;

}  // namespace server
