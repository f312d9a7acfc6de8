#pragma once

#include <string>

namespace server {

/// A name under which a player logs in.
struct Account {
  enum Type { Guest = 0, Social = 1, Email = 3, Store = 6 };
  int type = Guest;
  std::string name;
  std::string passwordHash;  ///< only of e-mail accounts
};

extern const struct Feature kAccounts;

}  // namespace server
