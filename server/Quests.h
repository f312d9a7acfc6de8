#pragma once

#include <ctime>
#include <set>

#include "server/Values.h"

namespace server {

struct Player;

/// How far the player is with his quests. Of the growth quests he holds the first ten that he hasn't claimed.
struct Quests {
  /// A monarch quest that runs, or cools down afterwards.
  struct Errand {
    time_t begin = 0;
    int spedUp = 0;  ///< seconds
    bool over = false;
  };

  std::set<int> finished, claimed;  ///< growth quests
  std::set<int> events;             ///< claimed
  ById<Errand> errands;             ///< by their quests
};

extern const struct Feature kQuests;

}  // namespace server
