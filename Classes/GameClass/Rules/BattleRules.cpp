#include "GameClass/Rules/BattleRules.h"

#include <cmath>

#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"

namespace BattleRules {
namespace {

double endurance(const Side& side) {
  double sum = 0;
  for (const Group& group : side) sum += group.count * group.endurance;
  return sum;
}

/// How well a group stands against each of the other side's, whose share counts.
double advantage(const Group& group, const Side& against) {
  if (group.soldier == 0) return 1;
  const PropertyMap* factors = localData<LocalMilitaryData>()->getConteraction({group.soldier, 0});
  double sum = 0;
  for (const Group& other : against)
    sum += other.count * other.endurance * (other.soldier ? exactValue(factors, other.soldier) : 1);
  return sum / endurance(against);
}

double attack(const Side& side, const Side& against) {
  double sum = 0;
  for (const Group& group : side) sum += group.count * group.attack * advantage(group, against);
  return sum;
}

}  // namespace

void addArmy(Side& side, const ArmyRules::Owner& owner, const ArmyRules::Troops& troops) {
  const auto value = [&](int soldier, int property) {
    return double(ArmyRules::soldierValue(owner, soldier, property));
  };
  for (const auto& [soldier, count] : troops) {
    side.push_back({soldier, double(count), value(soldier, Property::Attack),
                    value(soldier, Property::Defence) + value(soldier, Property::Life)});
  }
}

Side monsters(const ArmyDataClass& monster) {
  return {{0, double(monster.GetArmyCount()), double(monster.GetAttackValue()),
           double(monster.GetRecoveryValue())}};
}

Outcome fight(const Side& attacker, const Side& defender) {
  if (endurance(attacker) <= 0) return {false, 0};
  if (endurance(defender) <= 0) return {true, 0};
  // Both strike at once and weaken as they fall, so twice the soldiers are four times as strong.
  const double attacks = attack(attacker, defender) * endurance(attacker);
  const double defends = attack(defender, attacker) * endurance(defender);
  const bool won = attacks > defends;
  return {won, 1 - std::sqrt(1 - (won ? defends / attacks : attacks / defends))};
}

}  // namespace BattleRules
