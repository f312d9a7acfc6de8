#include "server/Caravan.h"

#include "server/Feature.h"

namespace server {

static time_t whenHome(const Player& player) {
  return player.caravan.players.empty() ? kNever : player.caravan.end;
}

static void comeHome(GameServer&, Player& player) {
  player.caravan = {};
}

const Feature kCaravan = {
    .dues = {{whenHome, comeHome}},
};

}  // namespace server
