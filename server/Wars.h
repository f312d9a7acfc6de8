#pragma once

#include <ctime>
#include <set>
#include <vector>

#include "server/Values.h"

namespace server {

class GameServer;
struct Player;
class World;

/// A player's declared wars, by whom they are against, and whom he remembers.
struct Wars {
  ById<time_t> declared;      ///< when
  std::set<int> challengers;  ///< who has declared war on him
  ById<int> enemies;          ///< how often each has attacked him
  std::vector<int> bookmarks;
};

/// Whether the player may attack the other now: a declared war takes its time to begin, the challenged may
/// strike at once.
bool isAtWar(World& world, Player& player, Player& other);
/// How long the player's wars still last, or 0 without one.
int warSecondsLeft(World& world, Player& player);
/// The defender remembers it. Who was challenged begins the war with his first strike.
void rememberAttack(World& world, const Player& attacker, Player& defender);
/// Wars that haven't begun don't begin, and who has struck already turns back; the others hear of it.
void callOffWars(GameServer& game, Player& player);
/// Newcomers, players under truce and exiles can't be attacked.
bool isProtected(const Player& player);

extern const struct Feature kWars;

}  // namespace server
