#pragma once

namespace server {

/// The soldiers of a class.
struct Troops {
  int home = 0;
  int wall = 0;  ///< how many of those at home
};

extern const struct Feature kArmy;

}  // namespace server
