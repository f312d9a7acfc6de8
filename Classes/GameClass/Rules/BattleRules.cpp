/*
 * Decides battles by arithmetic alone. Armies, monsters and city defences are first turned into
 * groups with a count, an attack and an endurance; fight then compares the two sides, and booty
 * turns its outcome into damage and loot. The same input therefore gives the same result wherever
 * it is reckoned.
 */
#include "GameClass/Rules/BattleRules.h"

#include <algorithm>
#include <cmath>

#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/EquipData/LocalEquipData.h"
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
  // An average of the factors, weighted by each group's share of endurance: 100 at factor 1.2 and
  // 300 at 0.8 give 0.9. The other side's endurance must be above zero, which fight checks before
  // it gets here.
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
    // Appends, so the armies of several owners can stand on one side, each with its own owner's
    // values.
    side.push_back({soldier, double(count), value(soldier, Property::Attack),
                    value(soldier, Property::Defence) + value(soldier, Property::Life)});
  }
}

Side monsters(const ArmyDataClass& monster) {
  return {{0, double(monster.GetArmyCount()), double(monster.GetAttackValue()),
           double(monster.GetRecoveryValue())}};
}

void addDefences(Side& side, const PropertyMap& city) {
  // The wall is a single fighter without attack: it only adds endurance, and draws part of the
  // enemy's advantage to itself.
  side.push_back({0, 1, 0, exactValue(&city, Property::WallEndurance)});
  for (int defence = Property::Traps; defence <= Property::Cannons; ++defence) {
    const auto value = [&](int property) {
      return double(localData<LocalMilitaryData>()->GetSingleProperty({defence, 0}, property));
    };
    side.push_back({0, exactValue(&city, defence), value(Property::Attack), value(Property::Life)});
  }
}

Outcome fight(const Side& attacker, const Side& defender) {
  // Checked first, so an attacker without endurance loses even against an empty city.
  if (endurance(attacker) <= 0) return {false, 0};
  if (endurance(defender) <= 0) return {true, 0};
  // Both strike at once and weaken as they fall, so twice the soldiers are four times as strong.
  const double attacks = attack(attacker, defender) * endurance(attacker);
  const double defends = attack(defender, attacker) * endurance(defender);
  const bool won = attacks > defends;
  // The winner keeps the square root of what the weaker side's share leaves. Strengths of 40000
  // and 10000 give a ratio of 0.25 and a loss of about 0.13. An equal match of 500 against 500
  // goes to the defender, who loses everything as well.
  return {won, 1 - std::sqrt(1 - (won ? defends / attacks : attacks / defends))};
}

Booty booty(const Outcome& outcome, bool destroys, int strength, const PropertyMap& city) {
  constexpr int kCarried = 20, kRammed = 250;  // by each recruit
  const auto value = [&](int property) { return wholeValue(&city, property); };
  // The weight that survives, 0 after a defeat, so the wall then stays as it was. An army of 1000
  // with a loss of 0.2 leaves 800, which takes 200000 from the wall when it destroys and 40000
  // when it plunders.
  const double left = outcome.attackerWon ? strength * (1 - outcome.winnersLoss) : 0;
  const int glory = value(Property::Glory) - value(Property::DamagedGlory);
  Booty booty;
  booty.wall = std::max(value(Property::WallEndurance) - int(left * (destroys ? kRammed : kRammed / 5)), 0);
  if (!outcome.attackerWon) return booty;
  booty.glory = std::max(glory / (destroys ? 10 : 50), 0);
  if (destroys) return booty;
  // Half of what can be carried is for each resource, and a fifth of the stock is the limit. 800
  // recruits carry up to 8000 magicka, but from a stock of 30000 they take 6000.
  booty.magicka = int(std::min(left * kCarried / 2, value(Property::Magicka) * 0.2));
  booty.gold = int(std::min(left * kCarried / 2, value(Property::Gold) * 0.2));
  return booty;
}

bool isWorthy(const ArmyDataClass& monster, int lordLevel) {
  return monster.GetArmyLevel() >= lordLevel - 15;
}

int drop(const ArmyDataClass& monster, int day) {
  constexpr int kSlots = 7, kBlue = 70000;
  if (monster.GetArmyType() != 1) return 0;
  // The slot moves on by one each day and runs from 1 to 7: day 3 and monster 12 give slot 2, so
  // the search starts at piece 72001.
  const int slot = (day + monster.GetArmyID()) % kSlots + 1;
  int piece = kBlue + slot * 1000 + 1;
  for (;; ++piece) {
    const PropertyMap* next = localData<LocalEquipData>()->GetAllSingleValue(piece + 1);
    // Climbs while a next piece exists and the monster's level meets its requirement. This relies
    // on requirements rising with the ids; the first piece is returned without a check of its own.
    if (!next || wholeValue(next, Property::Requirement) > monster.GetArmyLevel()) return piece;
  }
}

}  // namespace BattleRules
