#include "server/Army.h"

#include "server/Parts.h"

namespace server {

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Troops, home, wall)

const Feature kArmy = {
    .player = {part("troops", &Player::troops)},
};

}  // namespace server
