#include "server/Player.h"

#include <algorithm>

namespace server {

const Account* Player::account(int type) const {
  const auto found = std::find_if(accounts.begin(), accounts.end(),
                                  [&](const Account& account) { return account.type == type; });
  return found == accounts.end() ? nullptr : &*found;
}

void Player::settle(time_t now) {
  std::erase_if(effects, [&](const Effect& effect) {
    const bool over = now >= effect.begin + effect.seconds;
    Values& values = effect.target == 1 ? city : army;
    for (const int property : effect.properties) values[property] = over ? effect.afterwards : effect.during;
    return over;
  });
}

}  // namespace server
