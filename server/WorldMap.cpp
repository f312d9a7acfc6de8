#include "server/WorldMap.h"

#include "GameClass/Rules/CityRules.h"
#include "server/Feature.h"
#include "server/Ledger.h"

namespace server {

namespace {

constexpr int kRandomMove = 24102;

void moveSomewhere(const Call& call) {
  Player& player = call.player();
  // An exile needs no item, but a city that moves for pleasure does.
  if (!pay(player, kRandomMove) && player.x >= 0) return call.refuse();
  moveCity(player, call.world.freeCell());
  call.answer(u8(1), i16(player.x), i16(player.y));
}

/// The answer tells that the exile is over: there is none for who still has no place.
void confirmPlace(const Call& call) {
  if (call.player().x >= 0) call.answer();
}

}  // namespace

bool isExiled(const Player& player) {
  return int(player.city.get(Property::CityState)) == CityRules::Exiled;
}

void exile(Player& player) {
  player.city[Property::CityState] = CityRules::Exiled;
  player.x = player.y = -1;
}

void moveCity(Player& player, World::Cell cell) {
  std::tie(player.x, player.y) = cell;
  if (isExiled(player)) player.city[Property::CityState] = CityRules::Unprotected;
}

const Feature kWorldMap = {
    .commands = {{0x1011, 11, with(moveSomewhere)}, {0x100e, 50, with(confirmPlace)}},
};

}  // namespace server
