#include "server/City.h"

#include <algorithm>

#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/LocalDataModule/BuildData/LocalBuildData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/Rules/ArmyRules.h"
#include "GameClass/Rules/BuildingInfo.h"
#include "GameClass/Rules/CityGround.h"
#include "GameClass/Rules/CityRules.h"
#include "GameClass/Rules/VipBonus.h"
#include "server/Feature.h"
#include "server/WorldMap.h"

namespace server {

struct Trip {
  const Caravan& caravan;
  time_t now;
};

static void write(CommandMessage& message, const Trip& trip) {
  const Caravan& caravan = trip.caravan;
  List<i16, i32> players;
  players.assign(caravan.players.begin(), caravan.players.end());
  write(message, players);
  if (!players.empty()) write(message, std::tuple(caravan.name, i32(caravan.end - trip.now)));
}

/// Of running work, in the reply that opens the city.
struct Timer {
  const Work& work;
  const Building* building;  ///< that is worked on
  int level;
};

static void write(CommandMessage& message, const Timer& timer) {
  const Work& work = timer.work;
  const u8 level = u8(timer.level);
  write(message, u8(work.type));
  if (work.type == TimeBuilding) {
    write(message, std::tuple(i16(timer.building->type), u8(0), u8(work.serial), level));
  } else if (work.type == TimeTechnic) {
    write(message, std::tuple(i16(work.id), i16(ArmyRules::kSoldierResearch), level));
  } else {
    write(message, std::tuple(i16(work.id), i32(work.count)));
  }
  write(message, std::tuple(timeText(work.begin), i32(work.seconds)));
}

namespace {

// The tile of the city wall, outside of the ground for buildings.
constexpr int kWallX = 4, kWallY = 24;

// The reply that opens the city

template <class Count>
List<Count, std::tuple<i16, f32>> numbers(const Values& values) {
  List<Count, std::tuple<i16, f32>> list;
  for (const auto& [property, value] : values) list.emplace_back(i16(property), f32(value));
  return list;
}

List<i16, Timer> timers(Player& player) {
  List<i16, Timer> list;
  for (const Work& work : player.works) {
    const Building* building = findBuilding(player, work.serial);
    if (work.type == TimeBuilding && building) list.push_back({work, building, building->level});
    if (work.type != TimeBuilding) list.push_back({work, nullptr, player.research.get(work.id)});
  }
  return list;
}

auto buildings(Player& player) {
  List<i16, std::tuple<i32, i16, i16, i16, u8, u8>> list;
  for (const Building& building : player.buildings) {
    const bool atWork = findWork(player, TimeBuilding, building.serial);
    list.emplace_back(building.serial, i16(building.type), i16(building.x), i16(building.y),
                      u8(building.level), u8(atWork));
  }
  return list;
}

auto equipment(const Player& player) {
  List<i32, std::tuple<i32, u8, i32, u8, List<u8, i16>>> list;
  for (const Equipment& piece : player.equipment) {
    List<u8, i16> gems;
    for (const auto& [socket, gem] : piece.gems) {
      gems.resize(socket + 1);
      gems[socket] = i16(gem);
    }
    list.emplace_back(piece.id, u8(piece.level), piece.owner, u8(piece.slot), gems);
  }
  return list;
}

auto effects(const Player& player) {
  List<u8, std::tuple<i16, u8, List<u8, i16>, i32, i32, std::string, i32>> list;
  for (const Effect& effect : player.effects) {
    List<u8, i16> properties;
    properties.assign(effect.properties.begin(), effect.properties.end());
    list.emplace_back(i16(effect.goods), u8(effect.target), properties, effect.during, effect.afterwards,
                      timeText(effect.begin), effect.seconds);
  }
  return list;
}

/// What the mines and valves have produced, by serial.
std::map<int, GrowStruct> stores(const Player& player) {
  std::map<int, GrowStruct> stores;
  for (const Building& building : player.buildings) {
    const bool produces =
        building.type == BuildingType::GoldMine || building.type == BuildingType::MagickaValve;
    const PropertyMap* row = localData<LocalBuildData>()->GetProperty({building.type, building.level});
    if (!produces || !row) continue;
    stores[building.serial] = {building.serial, wholeValue(row, Property::OutputPerHour), building.stored,
                               wholeValue(row, Property::StorageCap)};
  }
  return stores;
}

void enterCity(const Call& call) {
  Player& player = call.player();
  const std::string now = timeText(call.world.now());

  List<i16, std::tuple<i16, i16, i16>> research;
  List<u8, std::tuple<i32, i32>> army;
  for (int soldier = Property::FirstSoldier; soldier <= Property::LastSoldier; ++soldier) {
    research.emplace_back(i16(soldier), i16(ArmyRules::kSoldierResearch), i16(player.research.get(soldier)));
    army.emplace_back(player.troops.get(soldier).home, player.troops.get(soldier).wall);
  }
  List<i32, std::tuple<i16, i32>> goods;
  for (const auto& [id, count] : player.goods) goods.emplace_back(i16(id), count);
  List<u8, std::tuple<i32, f32, i32, i32>> production;
  for (const auto& [serial, store] : stores(player))
    production.emplace_back(serial, store.stored, store.perHour, store.capacity);
  Values lord = player.lord;
  lord[Property::MapX] = player.x;
  lord[Property::MapY] = player.y;

  call.answer(u8(1), now, now,                                               // clocks
              i16(1), buildings(player),                                     // of one city
              research, timers(player),                                      //
              numbers<i16>(player.city),                                     //
              numbers<i16>(lord), i16(1), i16(Property::Name), player.name,  //
              goods, equipment(player), effects(player),                     //
              army, numbers<u8>(player.army),                                //
              Trip{player.caravan, call.world.now()}, timeText(player.smith.since), production,
              player.tutorialStep);
  // Who was away when his city fell, or didn't want a new place then, is asked now.
  if (isExiled(player)) call.game.push(player.id, 0x100e, 49);
  greet(call);
}

// What the player does without work

void raiseCity(const Call& call) {
  Player& player = call.player();
  const int headquarters = buildingLevel(player, BuildingType::Headquarters);
  if (CityRules::cityUpgrade(player.city, player.lord, headquarters) != CityRules::CityMayRise)
    return call.refuse();
  ++player.city[Property::CityLevel];
  call.answer(u8(1));
}

void move(const Call& call, u8 city, i32 serial, u8 x, u8 y) {
  Building* building = findBuilding(call.player(), serial);
  if (!building) return call.refuse();
  Building moved = *building;
  moved.x = x;
  moved.y = y;
  const bool fits =
      moved.type == BuildingType::Wall ? x == kWallX && y == kWallY : mayStand(call.player(), moved);
  if (!fits) return call.refuse();
  *building = moved;
  call.answer(u8(1), city, serial, x, y);
}

/// Has no answer: the client has booked it already.
void collect(const Call& call, u8, i32 serial) {
  Player& player = call.player();
  auto produced = stores(player);
  const auto store = produced.find(serial);
  if (store == produced.end()) return;
  Building& building = *findBuilding(player, serial);
  CityRules::collect(player.city,
                     building.type == BuildingType::GoldMine ? Property::Gold : Property::Magicka,
                     store->second);
  building.stored = store->second.stored;
}

void grow(Player& player, time_t from, time_t to) {
  if (const int minutes = static_cast<int>(to / 60 - from / 60); minutes > 0) {
    auto produced = stores(player);
    CityRules::passMinutes(minutes, player.city, player.lord, produced,
                           {vipBonus(player, from, VIP_Recruits), player.membership.production},
                           wallEndurance(player));
    for (const auto& [serial, store] : produced) findBuilding(player, serial)->stored = store.stored;
  }
  CityRules::lowerCityLevel(player.city);
  CityRules::growActionPoints(static_cast<int>(to / 6 - from / 6), player.lord);
}

}  // namespace

Building* findBuilding(Player& player, int serial) {
  const auto found = std::find_if(player.buildings.begin(), player.buildings.end(),
                                  [&](const Building& building) { return building.serial == serial; });
  return found == player.buildings.end() ? nullptr : &*found;
}

int buildingLevel(const Player& player, int type) {
  int level = 0;
  for (const Building& building : player.buildings)
    if (building.type == type) level = std::max(level, building.level);
  return level;
}

int wallEndurance(const Player& player) {
  return CityRules::wallEndurance(player.city, buildingLevel(player, BuildingType::Wall));
}

bool mayStand(const Player& player, const Building& building) {
  static const auto kInfos = readBuildingInfos("BuildsData/L_Builds.csv");
  CityGround ground;
  for (const Building& other : player.buildings) {
    const BuildingInfo* info = findBuildingInfo(kInfos, other.type, other.level);
    if (info && other.serial != building.serial)
      ground.set(other.x, other.y, info->width, info->height, true);
  }
  const BuildingInfo* info = findBuildingInfo(kInfos, building.type, building.level);
  return info && ground.isFree(building.x, building.y, info->width, info->height);
}

const Feature kCity = {
    .commands =
        {
            {0x1008, 1, with(enterCity)},
            {0x1008, 28, with(raiseCity)},
            {0x1008, 38, with(move)},
            {0x1008, 40, with(collect)},
        },
    .grow = grow,
};

}  // namespace server
