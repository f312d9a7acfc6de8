#pragma once

#include <string>
#include <vector>

#include "server/Values.h"

namespace server {

class World;

struct Alliance {
  struct Points {
    int left = 0, contributed = 0;
  };

  std::string name = {}, introduction = {}, notice = {};
  int president = 0;
  std::vector<int> managers = {}, members = {};  ///< without the president
  int level = 1, construction = 0;
  ById<Points> points = {};        ///< by player
  ById<time_t> helpRequests = {};  ///< by player

  bool has(int player) const;
  int count() const { return int(managers.size() + members.size()) + 1; }
};

/// The id of the player's alliance, or 0.
int allianceOf(const World& world, int player);
bool areAllies(const World& world, int player, int other);

extern const struct Feature kAlliances;

}  // namespace server
