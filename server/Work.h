#pragma once

#include <ctime>

#include "GameClass/Rules/CityRecords.h"

namespace server {

struct Player;

/// A building, a research or wall defences under way. It raises the level, or brings the defences, at its
/// end.
struct Work {
  int type = TimeBuilding;
  int id = 0;                 ///< the soldier class or defence type
  int serial = 0, count = 0;  ///< of the building; of the defences
  time_t begin = 0;
  int seconds = 0;

  time_t end() const { return begin + seconds; }
};

/// The one on this building, or the only one of another type; null when there is none.
Work* findWork(Player& player, int type, int serial = 0);

/// All that changes the city by work.
extern const struct Feature kWork;

}  // namespace server
