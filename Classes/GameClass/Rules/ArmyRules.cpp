/*
 * Works out what soldiers are worth from the military table, the lord's attributes and the army's
 * percentages. soldierValue gives the figure for one soldier, and totals multiplies it by the
 * troops. Weight and training price share one table lookup, so a march and the training count
 * recruits alike.
 */
#include "GameClass/Rules/ArmyRules.h"

#include <algorithm>

#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"

namespace ArmyRules {
namespace {
int64_t withBonus(const PropertyMap& army, int property, int64_t value) {
  const int bonus = convertPropertyAddtionKey(property);
  return int64_t(value * (exactValue(&army, bonus) + 100) / 100);
}
}  // namespace

// Adds the lord's attribute first, then the army's bonus, then the weapon's favour, cutting off
// fractions after each percentage. With 50 of its own, 10 from the lord and a bonus of 10 percent
// a soldier has 66, and a favoured one 72.
int soldierValue(const Owner& owner, int soldier, int property) {
  const int* level = find(owner.levels, soldier);
  if (!level || *level == 0) return 0;
  const int own = localData<LocalMilitaryData>()->GetSingleProperty({soldier, *level}, property);
  const int64_t value = withBonus(owner.army, property, own + wholeValue(&owner.lord, property));
  constexpr int kFavour = 10;  // percent, as the weapon's card says
  return int(soldier == owner.favoured ? value * (100 + kFavour) / 100 : value);
}

Totals totals(const Owner& owner, const Troops& troops) {
  Totals totals;
  for (const int property : {Property::Attack, Property::Defence, Property::Life, Property::Stamina,
                             Property::RecruitsPerSoldier}) {
    // Creates the entry even for empty troops, so all five keys exist. A bonus of 10 percent turns
    // 100 into 110 for a soldier, and 1100 for ten of them into 1210.
    int64_t& total = totals[property];
    for (const auto& [soldier, count] : troops)
      total += int64_t(soldierValue(owner, soldier, property)) * count;
    total = withBonus(owner.army, property, total);  // the bonus counts for the soldier and for the army
  }
  return totals;
}

int count(const Troops& troops) {
  int sum = 0;
  for (const auto& [soldier, count] : troops) sum += count;
  return sum;
}

int weight(int soldier) {
  // Level 1 stands for all levels here, so research doesn't change a soldier's weight.
  return trainingPrice(soldier, 1).recruits;
}

int weight(const Troops& troops) {
  int sum = 0;
  for (const auto& [soldier, count] : troops) sum += count * weight(soldier);
  return sum;
}

ByClass byClass(const Troops& troops) {
  ByClass counts{};
  for (size_t i = 0; i < counts.size(); ++i) {
    // Index 0 is Property::FirstSoldier. A class without an entry stays 0, and ids beyond the six
    // are left out.
    const int* count = find(troops, Property::FirstSoldier + int(i));
    if (count) counts[i] = *count;
  }
  return counts;
}

int trainingRoom(const Troops& atHome, int troopCap) {
  return std::max(troopCap - count(atHome), 0);
}

Price trainingPrice(int soldier, int level) {
  const auto value = [&](int property) {
    return localData<LocalMilitaryData>()->GetSingleProperty({soldier, level}, property);
  };
  return {value(Property::Magicka), std::max(value(Property::RecruitsPerSoldier), 1)};
}

}  // namespace ArmyRules
