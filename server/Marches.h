#pragma once

#include <ctime>
#include <set>
#include <vector>

#include "server/Army.h"
#include "server/Values.h"

namespace server {

class GameServer;

/// An army on its way; types and states as the game's `BattleType` and `BattleState`.
struct March {
  int type = 0, target = 0, state = 0;
  time_t begin = 0;  ///< of the leg that takes `seconds`
  int seconds = 0;
  int distance = 0;  ///< one way, for support
  ById<int> troops = {};

  time_t end() const { return begin + seconds; }
};

struct Marches {
  std::vector<March> out;
  ById<int> drops;       ///< the day on which each boss has last dropped something
  std::set<int> guests;  ///< whose armies come to defend the city
};

struct Call;

/// Whether the player can spare the soldiers of the list, and command them.
bool mayMarch(const Player& player, const TroopList& list, ArmyRules::Troops& troops);
/// They leave now, for an action point; null without one.
const March* setOut(const Call& call, March march, const ArmyRules::Troops& troops);
/// It goes home now, from its way or from an ally.
void turnBack(March& march, time_t now);
/// The two are at war no more: his armies on the way to the other turn back.
void endAttacks(GameServer& game, Player& player, int target);
void comeHome(GameServer& game, Player& player, const March& march);

extern const struct Feature kMarches;

}  // namespace server
