#pragma once

namespace server {

class GameServer;
struct March;
struct Player;

/// An army has reached a monster or a city. Everybody gets what the battle brings and takes, the report and a
/// mail; the march keeps the survivors. False when it was beaten.
bool fight(GameServer& game, Player& attacker, March& march);

}  // namespace server
