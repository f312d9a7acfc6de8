#include "server/WorldMap.h"

#include "GameClass/Rules/CityRules.h"
#include "GameClass/Rules/ItemIds.h"
#include "server/Feature.h"
#include "server/Ledger.h"

namespace server {

namespace {

constexpr int kBlock = 10;  // cells on each side

void suggestCell(const Call& call) {
  const auto [x, y] = call.world.freeCell();
  call.answer(u8(1), i16(x), i16(y));
}

void moveTo(const Call& call, i16 x, i16 y) {
  const bool onMap = x >= 0 && x < World::kMapSize && y >= 0 && y < World::kMapSize;
  if (!onMap || !call.world.isFree({x, y}) || !pay(call.player(), Item::Move)) return call.refuse();
  moveCity(call.player(), {x, y});
  call.answer(u8(1), x, y);
}

void listBlock(const Call& call, i16 column, i16 row) {
  List<i32, std::tuple<i32, i16, i16>> players;
  for (const auto& [id, player] : call.world.players)
    if (player.x >= 0 && player.x / kBlock == column && player.y / kBlock == row)
      players.emplace_back(id, i16(player.x), i16(player.y));
  players.empty() ? call.answer(players, column, row) : call.answer(players);
}

void findPlayer(const Call& call, i32 id) {
  const auto found = call.world.players.find(id);
  if (found == call.world.players.end()) return call.refuse();
  call.answer(u8(1), i16(found->second.x), i16(found->second.y));
}

void moveSomewhere(const Call& call) {
  Player& player = call.player();
  // An exile needs no item, but a city that moves for pleasure does.
  if (!pay(player, Item::RandomMove) && player.x >= 0) return call.refuse();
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
    .commands =
        {
            {0x1011, 1, with(suggestCell)},
            {0x1011, 3, with(moveTo)},
            {0x1011, 7, with(listBlock)},
            {0x1011, 11, with(moveSomewhere)},
            {0x1011, 16, with(findPlayer)},
            {0x100e, 50, with(confirmPlace)},
        },
};

}  // namespace server
