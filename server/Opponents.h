#pragma once

#include <ctime>

namespace server {

struct Player;
class World;

/// Somebody to fight where few people play: the server gives his commands itself, as a player would.
struct Opponent {
  time_t turn = 0;     ///< when he looks after his city next; 0 for people
  time_t nextWar = 0;  ///< he declares none before

  bool isOne() const { return turn != 0; }
};

/// Gives a new player his cell, near the opponents. The two weakest become his first enemies.
void settle(World& world, Player& newcomer);

extern const struct Feature kOpponents;

}  // namespace server
