#include "server/WorldMap.h"

#include "GameClass/Rules/CityRules.h"
#include "server/Feature.h"
#include "server/Ledger.h"

namespace server {

namespace {

/// An exile gets his new place for nothing.
void moveAnywhere(const Call& call) {
  constexpr int kRandomMove = 24102;
  Player& player = call.player();
  double& state = player.city[Property::CityState];
  const bool exiled = state == CityRules::Exiled;
  if (!pay(player, kRandomMove) && !exiled) return call.refuse();
  if (exiled) state = CityRules::Unprotected;
  std::tie(player.x, player.y) = call.world.freeCell();
  call.answer(u8(1), i16(player.x), i16(player.y));
}

/// The client asks after every move of an exile, which has ended the exile already.
void endExile(const Call& call) {
  call.answer();
}

}  // namespace

const Feature kWorldMap = {.commands = {{0x1011, 11, with(moveAnywhere)}, {0x100e, 50, with(endExile)}}};

}  // namespace server
