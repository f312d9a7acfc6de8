#include "server/Work.h"

#include <algorithm>

#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/LocalDataModule/BuildData/LocalBuildData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"
#include "GameClass/LocalDataModule/TechnicData/LocalTechnicData.h"
#include "GameClass/Rules/ArmyRules.h"
#include "GameClass/Rules/CityRules.h"
#include "GameClass/Rules/VipBonus.h"
#include "server/Feature.h"
#include "server/Ledger.h"

namespace server {

namespace {

constexpr int kHighestSerial = 255;

auto findBySerial(Player& player, int type, int serial) {
  return std::find_if(player.works.begin(), player.works.end(),
                      [&](const Work& work) { return work.type == type && work.serial == serial; });
}

void finish(Player& player, const Work& work) {
  switch (work.type) {
    case TimeBuilding:
      if (Building* building = findBuilding(player, work.serial)) {
        CityRules::reachLevel(player.city, player.lord, building->type, ++building->level);
        raiseLord(player);
      }
      break;
    case TimeTechnic:
      ++player.research[work.id];
      break;
    case TimeWallDefence:
      player.city[work.id] += work.count;
      player.city[Property::WallDefences] += work.count;
  }
}

time_t whenNextEnds(const Player& player) {
  time_t next = kNever;
  for (const Work& work : player.works) next = std::min(next, work.end());
  return next;
}

void finishAll(Player& player, time_t until) {
  while (whenNextEnds(player) <= until) {
    const auto next = std::min_element(player.works.begin(), player.works.end(),
                                       [](const Work& a, const Work& b) { return a.end() < b.end(); });
    const Work work = *next;
    player.works.erase(next);
    finish(player, work);
  }
}

/// Who asks, with all done that is done on the client.
Player& builder(const Call& call) {
  Player& player = call.player();
  finishAll(player, call.world.now() + kClocksDiffer);
  return player;
}

bool isReady(const Player& player, const std::vector<std::string>& needs) {
  return CityRules::unmetNeeds(player.city, needs, [&](int type) { return buildingLevel(player, type); })
      .empty();
}

/// Takes the price of a table row; false when there is no such row or too little.
bool payFor(Player& player, const PropertyMap* row, int count = 1) {
  if (!row || count <= 0) return false;
  for (const int money : {Property::Magicka, Property::Gold, Property::Diamonds})
    if (player.city.get(money) < double(wholeValue(row, money)) * count) return false;
  CityRules::pay(player.city, row, count);
  return true;
}

/// Whether the building may get the level, which is paid then.
bool payForLevel(Player& player, int type, int level) {
  const auto* table = localData<LocalBuildData>();
  const auto atWork = std::count_if(player.works.begin(), player.works.end(),
                                    [](const Work& work) { return work.type == TimeBuilding; });
  return CityRules::queueHasRoom(player.city, vipBonus(player, player.asOf, VIP_BuildQueue),
                                 static_cast<int>(atWork)) &&
         table->GetProperty({type, level}) &&
         isReady(player, table->GetLimitProperty({type, level}, Property::Requirement)) &&
         payFor(player, table->GetProperty({type, level}));
}

const Work& startBuilding(const Call& call, Player& player, const Building& building) {
  const int seconds = CityRules::buildSeconds(player.city, vipBonus(player, player.asOf, VIP_BuildingSpeed),
                                              {building.type, building.level + 1});
  return player.works.emplace_back(
      Work{.type = TimeBuilding, .serial = building.serial, .begin = call.world.now(), .seconds = seconds});
}

void build(const Call& call, u8 city, u8 x, u8 y, i16 type) {
  Player& player = builder(call);
  const auto hasSerial = [&](int serial) { return findBuilding(player, serial) != nullptr; };
  int serial = 1;
  while (hasSerial(serial)) ++serial;
  const auto count = std::count_if(player.buildings.begin(), player.buildings.end(),
                                   [&](const Building& building) { return building.type == type; });
  const bool fits = type != BuildingType::City && serial <= kHighestSerial &&
                    count < localData<LocalBuildData>()->GetBuildLimitProperty(type, Property::BuildLimit);
  const Building building{.serial = serial, .type = type, .x = x, .y = y};
  if (city != 0 || !fits || !mayStand(player, building) || !payForLevel(player, type, 1))
    return call.refuse();
  player.buildings.push_back(building);
  const Work& work = startBuilding(call, player, building);
  call.answer(u8(1), city, i32(serial), x, y, type, timeText(work.begin), i32(work.seconds));
}

void upgrade(const Call& call, u8 city, i32 serial) {
  Player& player = builder(call);
  const Building* building = findBuilding(player, serial);
  if (!building || findWork(player, TimeBuilding, serial) ||
      !payForLevel(player, building->type, building->level + 1))
    return call.refuse(city, serial);
  const Work& work = startBuilding(call, player, *building);
  call.answer(u8(1), city, serial, timeText(work.begin), i32(work.seconds));
}

void cancel(const Call& call, u8 city, i32 serial) {
  Player& player = call.player();
  const auto work = findBySerial(player, TimeBuilding, serial);
  if (work == player.works.end()) return call.refuse(city, serial);
  player.works.erase(work);
  std::erase_if(player.buildings,
                [&](const Building& building) { return building.serial == serial && building.level == 0; });
  call.answer(u8(1), city, serial);
}

/// Ends the work at once and tells what that has cost, or nothing when it's too much. What has ended is free.
std::optional<i32> speedUp(const Call& call, Work* work) {
  const time_t now = call.world.now();
  const int left = work ? static_cast<int>(work->end() - now) - kClocksDiffer : 0;
  const int price = left > 0 ? GetSpeedUpTimeToMoney(0, left) : 0;
  if (!pay(call.player(), Property::Diamonds, price)) return std::nullopt;
  if (work) work->seconds = static_cast<int>(now - work->begin);
  finishAll(call.player(), now);
  return price;
}

void speedUpBuilding(const Call& call, u8 city, i32 serial, u8, i32) {
  Player& player = call.player();
  const auto price =
      findBuilding(player, serial) ? speedUp(call, findWork(player, TimeBuilding, serial)) : std::nullopt;
  if (!price) return call.refuse(city, serial);
  call.answer(u8(1), city, serial, i32(0), *price, i32(Property::Diamonds));
}

void speedUpResearch(const Call& call, u8, i32) {
  const auto price = speedUp(call, findWork(call.player(), TimeTechnic));
  if (!price) return call.refuse();
  call.answer(u8(1), *price, i32(0), u8(0));
}

void speedUpDefences(const Call& call, u8) {
  const auto price = speedUp(call, findWork(call.player(), TimeWallDefence));
  if (!price) return call.refuse();
  call.answer(u8(1), *price, i32(0), u8(0));
}

void research(const Call& call, i16 id, i16 soldier) {
  Player& player = builder(call);
  const auto* table = localData<LocalTechnicData>();
  const PrimaryKey next{soldier, id, player.research.get(soldier) + 1};
  if (findWork(player, TimeTechnic) || !isReady(player, table->GetGraduateLimitProperty(next)) ||
      !payFor(player, table->GetGraduateProperty(next)))
    return call.refuse();
  const Work& work =
      player.works.emplace_back(Work{.type = TimeTechnic,
                                     .id = soldier,
                                     .begin = call.world.now(),
                                     .seconds = CityRules::researchSeconds(player.city, next)});
  call.answer(u8(1), soldier, id, timeText(work.begin), i32(work.seconds));
}

void buildDefences(const Call& call, i16 type, i32 count) {
  Player& player = builder(call);
  const int cap = localData<LocalBuildData>()->GetSingleProperty(
      {BuildingType::Wall, buildingLevel(player, BuildingType::Wall)}, Property::WallDefenceCap);
  const bool fits = type >= Property::Traps && type <= Property::Cannons && count > 0 &&
                    count <= cap - player.city.get(Property::WallDefences);
  if (!fits || findWork(player, TimeWallDefence) ||
      !payFor(player, localData<LocalMilitaryData>()->GetProperty({type, 0}), count))
    return call.refuse();
  const Work& work =
      player.works.emplace_back(Work{.type = TimeWallDefence,
                                     .id = type,
                                     .count = count,
                                     .begin = call.world.now(),
                                     .seconds = CityRules::defenceSeconds(player.city, type, count)});
  call.answer(u8(1), type, count, timeText(work.begin), i32(work.seconds));
}

}  // namespace

Work* findWork(Player& player, int type, int serial) {
  const auto found = findBySerial(player, type, serial);
  return found == player.works.end() ? nullptr : &*found;
}

const Feature kWork = {
    .commands =
        {
            {0x1008, 3, with(build)},
            {0x1008, 5, with(upgrade)},
            {0x1008, 9, with(cancel)},
            {0x1008, 11, with(speedUpBuilding)},
            {0x1008, 13, with(research)},
            {0x1008, 16, with(speedUpResearch)},
            {0x1008, 20, with(buildDefences)},
            {0x1008, 22, with(speedUpDefences)},
        },
    .dues = {{whenNextEnds, [](GameServer& game, Player& player) { finishAll(player, game.world().now()); }}},
};

}  // namespace server
