#pragma once

namespace server {

/// A player's battles with other players.
struct BattleCount {
  int attacks = 0, defences = 0, won = 0, lost = 0;

  int points() const { return 3 * won + lost; }
};

class GameServer;
struct March;
struct Player;

/// An army has reached a monster or a city. Everybody gets what the battle brings and takes, the report and a
/// mail; the march keeps the survivors. False when it was beaten.
bool fight(GameServer& game, Player& attacker, March& march);

}  // namespace server
