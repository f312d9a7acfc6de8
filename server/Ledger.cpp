#include "server/Ledger.h"

#include <algorithm>

#include "GameClass/Rules/ArmyRules.h"
#include "GameClass/Rules/GoodsRules.h"
#include "GameClass/Rules/ItemIds.h"
#include "GameClass/Rules/LordRules.h"
#include "server/Player.h"

namespace server {

namespace {

/// Where the player keeps what isn't in the bag, or null.
Values* storeOf(Player& player, int id) {
  switch (id) {
    case Property::Magicka:
    case Property::Gold:
    case Property::Diamonds:
    case Property::Recruits:
      return &player.city;
    case Property::Experience:
    case Property::ActionPoints:
    case Property::Honour:
    case Property::PeeragePoints:
      return &player.lord;
    default:
      return nullptr;
  }
}

bool payEquipment(Player& player, int id, int64_t count) {
  const auto isSpare = [&](const Equipment& piece) { return piece.id == id && piece.owner == 0; };
  if (std::count_if(player.equipment.begin(), player.equipment.end(), isSpare) < count) return false;
  for (; count > 0; --count)
    player.equipment.erase(std::find_if(player.equipment.begin(), player.equipment.end(), isSpare));
  return true;
}

}  // namespace

void give(Player& player, int id, int64_t count) {
  if (count <= 0) return;
  if (Values* store = storeOf(player, id)) {
    double& value = (*store)[id];
    value += static_cast<double>(count);
    if (id == Property::Magicka || id == Property::Gold)
      value = std::min(value, player.city.get(Property::StorageCap));
    if (id == Property::PeeragePoints) LordRules::updatePeerage(player.lord);
    if (id == Property::Experience) raiseLord(player);
  } else if (GoodsRules::isEquipment(id)) {
    for (; count > 0 && hasRoom(player, id); --count) player.equipment.push_back({.id = id});
  } else {
    player.goods[id] = static_cast<int>(std::min<int64_t>(player.goods[id] + count, INT32_MAX));
  }
}

bool hasRoom(const Player& player, int id, int64_t count) {
  return GoodsRules::fits(id, count, player.equipment.size());
}

void raiseLord(Player& player) {
  LordRules::gainLevels(player.lord, player.city);
  if (player.lord.get(Property::LordLevel) >= LordRules::kTruceEndsAtLevel)
    endEffect(player, Item::FirstTruce);
}

bool pay(Player& player, int id, int64_t count) {
  if (count < 0) return false;
  if (Values* store = storeOf(player, id)) {
    if (store->get(id) < static_cast<double>(count)) return false;
    (*store)[id] -= static_cast<double>(count);
    return true;
  }
  if (GoodsRules::isEquipment(id)) return payEquipment(player, id, count);
  if (player.goods.get(id) < count) return false;
  if ((player.goods[id] -= static_cast<int>(count)) == 0) player.goods.erase(id);
  return true;
}

double progress(const Player& player, const Target& target) {
  const auto [kind, id, sub, amount] = target;
  const auto count = [&](const auto& things, auto fits) {
    return static_cast<double>(std::ranges::count_if(things, fits));
  };
  switch (kind) {
    case 0:
      for (const Values* store : {&player.city, &player.lord, &player.army})
        if (const double value = store->get(id)) return value;
      return 0;
    case 1:
      return player.goods.get(id);
    case 2:
      return buildingLevel(player, id);
    case 3:
      return count(player.buildings, [&](const Building& building) { return building.type == id; });
    case 4:
      return sub == ArmyRules::kSoldierResearch ? player.research.get(id) : 0;
    case 5:
      return std::ranges::any_of(player.works, [&](const Work& work) {
        if (sub != 0) return work.type == TimeTechnic && work.id == id && sub == ArmyRules::kSoldierResearch;
        const auto isWorkedOn = [&](const Building& building) {
          return building.type == id && building.serial == work.serial;
        };
        return work.type == TimeBuilding ? std::ranges::any_of(player.buildings, isWorkedOn)
                                         : work.type == TimeWallDefence && work.id == id;
      });
    case 6:
    case 9:
      return player.city.get(id);
    case 7:
      return count(player.buildings,
                   [&](const Building& building) { return building.type == id && building.level >= sub; });
    case 8:
      return sub == 0 ? player.troops.get(id).home : player.troops.get(id).wall;
    default:
      return 0;
  }
}

}  // namespace server
