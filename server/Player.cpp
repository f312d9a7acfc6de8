#include "server/Player.h"

#include <algorithm>

namespace server {

const Account* Player::account(int type) const {
  const auto found = std::find_if(accounts.begin(), accounts.end(),
                                  [&](const Account& account) { return account.type == type; });
  return found == accounts.end() ? nullptr : &*found;
}

}  // namespace server
