#include "server/Caravan.h"

#include "server/Parts.h"

namespace server {

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Caravan, name, players, end)

static time_t whenHome(const Player& player) {
  return player.caravan.players.empty() ? kNever : player.caravan.end;
}

static void comeHome(GameServer&, Player& player) {
  player.caravan = {};
}

const Feature kCaravan = {
    .player = {part("caravan", &Player::caravan)},
    .dues = {{whenHome, comeHome}},
};

}  // namespace server
