#include "server/Players.h"

#include "GameClass/Rules/LordRules.h"
#include "server/Feature.h"

namespace server {

namespace {

constexpr size_t kMostRecords = 200;  // more never fit into one answer

/// What everybody may know of a player.
auto record(const World& world, Player& player) {
  const auto number = [&](int property) { return static_cast<i32>(player.city.get(property)); };
  return std::tuple(player.id, player.name, u8(player.icon), allianceName(world, player),
                    u8(player.lord.get(Property::Camp)), i16(player.lord.get(Property::LordLevel)), i32(0),
                    u8(number(Property::CityLevel)), number(Property::Glory), i16(player.x), i16(player.y),
                    u8(number(Property::CityState)), i16(number(Property::CastleLook)),
                    i16(number(Property::CastleDecoration)), i32(player.vip.points),
                    u8(player.vip.isActive(player.asOf)), std::string());
}

void listRecords(const Call& call, List<i32, i32> players) {
  List<i32, decltype(record(call.world, call.player()))> records;
  for (const int id : players) {
    Player* player = call.world.player(id);
    if (player && records.size() < kMostRecords) records.push_back(record(call.world, *player));
  }
  while (!call.session.tell(0x1012, 21, records)) records.pop_back();
}

void createRole(const Call& call, std::string name, u8 camp, u8 icon) {
  Player& player = call.player();
  const bool fits = isName(name) && camp >= 1 && camp <= 3 && icon >= 1 && icon <= 16;
  if (!fits || !player.name.empty() || call.world.playerNamed(name)) return call.refuse();
  player.name = name;
  LordRules::changeCamp(player.lord, player.city, camp);
  player.icon = icon;
  std::tie(player.x, player.y) = call.world.cellForNewcomer();
  // The record first: the client keeps its old name and cell otherwise.
  listRecords(call, {player.id});
  call.answer(u8(1), name, camp, icon, i16(player.x), i16(player.y));
  welcome(call.game, player);
}

void changeIcon(const Call& call, u8 icon) {
  call.player().icon = icon;
  call.answer(u8(1), icon, "");
}

}  // namespace

const Feature kPlayers = {
    .commands =
        {
            {0x1012, 3, with(createRole)},
            {0x1012, 5, with(changeIcon)},
            {0x1012, 20, with(listRecords)},
        },
};

}  // namespace server
