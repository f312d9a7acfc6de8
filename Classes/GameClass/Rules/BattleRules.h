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

struct Outcome {
  bool attackerWon = false;
  double winnersLoss = 0;  ///< the part of each group that the winner loses; the loser loses all
};
Outcome fight(const Side& attacker, const Side& defender);

}  // namespace BattleRules
