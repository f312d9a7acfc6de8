#include "server/Bag.h"

#include "server/Parts.h"

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Equipment, id, level, owner, slot, gems)

namespace server {

const Feature kBag = {
    .player = {part("goods", &Player::goods), part("equipment", &Player::equipment)},
};

}  // namespace server
