#include "server/Inhabitants.h"

#include <algorithm>
#include <cmath>

#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/LordData/LocalLordData.h"
#include "GameClass/Rules/CityRules.h"
#include "GameClass/Rules/LordRules.h"
#include "server/Army.h"
#include "server/Ledger.h"
#include "server/Recruiting.h"
#include "server/World.h"

namespace server {

namespace {

// No factor of one of these numbers divides the other, so each name is there once.
const char* const kFirstNames[] = {"苍", "雪", "铁", "月", "青", "赤", "玄",
                                   "银", "霜", "云", "风", "星", "夜"};
const char* const kLastNames[] = {"龙", "影", "山", "狼", "歌"};
constexpr int kFirst = std::size(kFirstNames), kLast = std::size(kLastNames), kCount = kFirst * kLast;
constexpr int kPlayed = 6;  // the first name of those whom the server plays

void build(Player& player, int type, int level) {
  auto building = std::ranges::find(player.buildings, type, &Building::type);
  if (building == player.buildings.end())
    building = player.buildings.insert(building, {.serial = int(player.buildings.size()) + 1, .type = type});
  while (building->level < level) CityRules::reachLevel(player.city, player.lord, type, ++building->level);
}

void learn(Player& player, int lordLevel) {
  const auto* table = localData<LocalLordData>();
  for (int level = 1; level < lordLevel; ++level)
    give(player, Property::Experience,
         table->GetSingleProperty({Property::LordTable, level}, Property::NextLevelExperience));
  LordRules::givePoints(player.lord, player.city, Property::AttackPoints,
                        int(player.lord.get(Property::FreePoints)));
}

/// More classes and more soldiers with each level.
void arm(Player& player, int level) {
  const int classes = std::min(1 + level * 2 / 3, 6), soldiers = 250 * level + 50 * level * level;
  for (int i = 0; i < classes; ++i) {
    const int soldier = Property::FirstSoldier + i;
    player.research[soldier] = std::max(level - i / 2, 1);
    player.troops[soldier].home = soldiers / classes;
  }
  manWalls(player);
  for (int i = 0; i < 3; ++i) {
    const int defences = level / (i + 1);
    player.city[Property::Traps + i] = defences;
    player.city[Property::WallDefences] += defences;
  }
  player.city[Property::WallEndurance] = wallEndurance(player);
}

/// A spiral in which each has his own ground, and the strong live beside the weak.
World::Cell home(int rank) {
  constexpr int kStep = 27;  // shares no factor with their number
  const int place = rank * kStep % kCount;
  const double angle = 2.4 * place, distance = 2.2 * std::sqrt(place + 1);
  return {World::kMapSize / 2 + int(std::lround(distance * std::cos(angle))),
          World::kMapSize / 2 + int(std::lround(distance * std::sin(angle)))};
}

/// The higher the rank the stronger he is.
int moveIn(World& world, int rank) {
  std::string name = std::string(kFirstNames[rank % kFirst]) + kLastNames[rank % kLast];
  while (world.playerNamed(name)) name += "二世";  // somebody has been quicker
  Player* player = world.addPlayer(Account());
  player->accounts.clear();
  player->effects.clear();
  player->mails.clear();
  player->name = name;
  player->icon = rank % 16 + 1;
  std::tie(player->x, player->y) = world.freeCell(home(rank), 0);

  const int level = 1 + rank * 10 / kCount;
  LordRules::changeCamp(player->lord, player->city, rank % kFirst % 3 + 1);
  learn(*player, 8 + rank * rank / 100);
  for (const int type : {BuildingType::Headquarters, BuildingType::Barracks, BuildingType::Warehouse,
                         BuildingType::GoldMine, BuildingType::Academy, BuildingType::MagickaValve})
    build(*player, type, level);
  build(*player, BuildingType::GuardTower, std::max(level - 1, 1));
  build(*player, BuildingType::Wall, std::max(2 * level - 3, 1));
  raiseLord(*player);
  while (CityRules::cityUpgrade(player->city, player->lord, level) == CityRules::CityMayRise)
    ++player->city[Property::CityLevel];
  arm(*player, level);
  for (const int resource : {Property::Gold, Property::Magicka}) give(*player, resource, 7500 * level);

  const bool played = rank % kFirst == kPlayed;
  if (played) player->opponent.turn = 1;
  player->city[Property::CityState] = played || rank % 9 != 1 ? CityRules::Unprotected
                                      : level < 4             ? CityRules::Newcomer
                                                              : CityRules::Truce;
  if (played || rank % 7 == 3) {
    const int attacks = 1 + rank / 3, defences = rank % 5, won = 1 + rank / 4;
    player->battles = {attacks, defences, won, attacks + defences - won};
  }
  if (rank % 9 == 4) player->city[Property::CastleLook] = 1 + rank / 9 % 5;
  if (rank % 6 == 2)
    player->vip = {.begin = world.now(), .end = world.now() + 3650 * 24 * 3600, .points = 10 + 25 * rank};
  return player->id;
}

/// Nobody else remembers them then.
void removeOldOpponents(World& world) {
  const auto isOld = [](int id) { return id < World::kFirstPlayer; };
  const auto isOldEntry = [&](const auto& entry) { return isOld(entry.first); };
  if (std::erase_if(world.players, isOldEntry) == 0) return;
  std::erase_if(world.alliances, [&](const auto& entry) { return isOld(entry.second.president); });
  for (auto& [id, player] : world.players) {
    std::erase_if(player.wars.declared, isOldEntry);
    std::erase_if(player.wars.enemies, isOldEntry);
    std::erase_if(player.wars.challengers, isOld);
    std::erase_if(player.wars.bookmarks, isOld);
    std::erase_if(player.marches.guests, isOld);
  }
}

}  // namespace

bool isInhabitant(const Player& player) {
  return player.accounts.empty();
}

void populate(World& world) {
  removeOldOpponents(world);
  if (std::ranges::any_of(world.players, [](const auto& entry) { return isInhabitant(entry.second); }))
    return;
  if (world.players.size() + kCount > World::kMostPlayers) return;
  std::vector<int> players;
  for (int rank = 0; rank < kCount; ++rank) players.push_back(moveIn(world, rank));
  ally(world, players);
}

}  // namespace server
