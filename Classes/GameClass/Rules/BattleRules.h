#pragma once

#include <vector>

#include "GameClass/Rules/ArmyRules.h"

class ArmyDataClass;

/// How battles end. There are no dice: what the screens show of both sides decides.
namespace BattleRules {

/// Equal fighters of one side.
struct Group {
  int soldier = 0;  ///< the class, 0 for monsters, walls and defences
  double count = 0;
  double attack = 0;     ///< of each
  double endurance = 0;  ///< of each: defence and life
};
using Side = std::vector<Group>;

void addArmy(Side& side, const ArmyRules::Owner& owner, const ArmyRules::Troops& troops);
Side monsters(const ArmyDataClass& monster);
/// A city's wall and its defences.
void addDefences(Side& side, const PropertyMap& city);

struct Outcome {
  bool attackerWon = false;
  double winnersLoss = 0;  ///< the part of each group that the winner loses; the loser loses all
};
Outcome fight(const Side& attacker, const Side& defender);

/// What an attack leaves of the wall, and what it takes from the city.
struct Booty {
  int wall = 0, glory = 0;
  int magicka = 0, gold = 0;
};
/// `strength` is the weight of the army; who comes to destroy takes nothing away.
Booty booty(const Outcome& outcome, bool destroys, int strength, const PropertyMap& city);

/// Far weaker monsters give a lord nothing.
bool isWorthy(const ArmyDataClass& monster, int lordLevel);
/// The blue piece that a boss drops on a day, 0 for other monsters.
int drop(const ArmyDataClass& monster, int day);

}  // namespace BattleRules
