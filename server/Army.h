#pragma once

#include "GameClass/Rules/ArmyRules.h"
#include "server/Fields.h"

namespace server {

struct Player;

/// The soldiers of a class.
struct Troops {
  int home = 0;
  int wall = 0;  ///< how many of those at home
};

/// As the protocol lists soldiers: class and count.
using TroopList = List<u8, std::tuple<u16, i32>>;
/// False when something is listed that cannot be.
bool readTroops(const TroopList& list, ArmyRules::Troops& troops);

/// What decides about the strength of the player's soldiers.
ArmyRules::Owner armyOwner(const Player& player);
ArmyRules::Troops troopsAtHome(const Player& player);
/// The weight of the soldiers that the guard tower holds.
int garrisonLimit(const Player& player);
/// As many soldiers as it holds guard the walls.
void manWalls(Player& player);
/// An army leaves the city, or comes back with the survivors.
void moveTroops(Player& player, const ArmyRules::Troops& troops, int direction);

extern const struct Feature kArmy;

}  // namespace server
