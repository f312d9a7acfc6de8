#include "server/Army.h"

#include <algorithm>

#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/BuildData/LocalBuildData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameFunction.h"
#include "server/Ledger.h"
#include "server/Feature.h"

namespace server {

ArmyRules::Owner armyOwner(const Player& player) {
  ArmyRules::Owner owner{player.research, player.lord, player.army};
  int type;
  for (const Equipment& piece : player.equipment)
    if (const int soldier = GetArmyTypeAdditionByWeapon(piece.id, type); soldier && piece.owner)
      owner.favoured = soldier;
  return owner;
}

ArmyRules::Troops troopsAtHome(const Player& player) {
  ArmyRules::Troops troops;
  for (const auto& [soldier, count] : player.troops) troops[soldier] = count.home;
  return troops;
}

void moveTroops(Player& player, const ArmyRules::Troops& troops, int direction) {
  for (const auto& [soldier, count] : troops) {
    Troops& own = player.troops[soldier];
    own.home += direction * count;
    own.wall = std::min(own.wall, own.home);
  }
}

int garrisonLimit(const Player& player) {
  return localData<LocalBuildData>()->GetSingleProperty(
      {BuildingType::GuardTower, buildingLevel(player, BuildingType::GuardTower)}, Property::GarrisonLimit);
}

void manWalls(Player& player) {
  int room = garrisonLimit(player);
  for (auto& [soldier, troops] : player.troops) {
    const int weight = ArmyRules::weight(soldier);
    troops.wall = std::min(troops.home, room / weight);
    room -= troops.wall * weight;
  }
}

bool readTroops(const TroopList& list, ArmyRules::Troops& troops) {
  for (const auto& [soldier, count] : list) {
    const bool known = soldier >= Property::FirstSoldier && soldier <= Property::LastSoldier;
    if (!known || count < 0 || count > 1'000'000 || !troops.emplace(soldier, count).second) return false;
  }
  return true;
}

namespace {

void train(const Call& call, TroopList list) {
  Player& player = call.player();
  ArmyRules::Troops troops;
  if (!readTroops(list, troops) ||
      ArmyRules::count(troops) >
          ArmyRules::trainingRoom(troopsAtHome(player), int(player.lord.get(Property::TroopCap))))
    return call.refuse();
  int64_t magicka = 0, recruits = 0;
  for (const auto& [soldier, count] : troops) {
    if (count == 0) continue;
    const int level = player.research.get(soldier);
    if (level == 0) return call.refuse();
    const ArmyRules::Price price = ArmyRules::trainingPrice(soldier, level);
    magicka += int64_t(count) * price.magicka;
    recruits += int64_t(count) * price.recruits;
  }
  if (recruits > player.city.get(Property::Recruits) || !pay(player, Property::Magicka, magicka))
    return call.refuse();
  pay(player, Property::Recruits, recruits);
  moveTroops(player, troops, 1);
  call.answer(u8(1), i32(magicka), i32(0), list, i32(recruits));
}

void garrison(const Call& call, TroopList list) {
  Player& player = call.player();
  ArmyRules::Troops troops;
  if (!readTroops(list, troops) || ArmyRules::weight(troops) > garrisonLimit(player)) return call.refuse();
  for (const auto& [soldier, count] : troops)
    if (count > player.troops.get(soldier).home) return call.refuse();
  for (const auto& [soldier, count] : troops) player.troops[soldier].wall = count;
  call.answer(u8(1), list);
}

}  // namespace

const Feature kArmy = {
    .commands = {{0x100e, 1, with(train)}, {0x100e, 3, with(garrison)}},
};

}  // namespace server
