#pragma once

#include <ctime>
#include <map>
#include <string>
#include <vector>

namespace server {

/// What belongs to ids; in the world's file an object.
template <class Value>
struct ById : std::map<int, Value> {
  using std::map<int, Value>::map;
  /// 0, or an empty value, when absent.
  Value get(int id) const {
    const auto found = this->find(id);
    return found == this->end() ? Value() : found->second;
  }
};
using Values = ById<double>;

/// A name under which a player logs in.
struct Account {
  enum Type { Guest = 0, Social = 1, Email = 3, Store = 6 };
  int type = Guest;
  std::string name;
  std::string passwordHash;  ///< only of e-mail accounts
};

struct Building {
  int serial = 0, type = 0, x = 0, y = 0, level = 0;
};

/// A value that holds for a time.
struct Effect {
  int goods = 0;
  int target = 1;  ///< 1 city, 2 army
  std::vector<int> properties;
  int during = 0, afterwards = 0;
  time_t begin = 0;
  int seconds = 0;
};

struct Player {
  int id = 0;
  std::vector<Account> accounts;
  bool banned = false;

  std::string name;  ///< empty until the role is created
  int camp = 0, icon = 0;
  int x = -1, y = -1;  ///< the city's cell on the world map
  int tutorialStep = 0;
  int diamondsBought = 0;

  // By the ids that docs/protocol.md lists for the main city.
  Values city, lord, army;
  std::vector<Building> buildings;
  ById<int> research;  ///< levels by soldier class
  ById<int> goods;
  std::vector<Effect> effects;

  /// Null when the player has none of the type.
  const Account* account(int type) const;
  /// Lets everything happen that was due by now.
  void settle(time_t now);
};

}  // namespace server
