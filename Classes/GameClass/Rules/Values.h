#pragma once

#include <algorithm>
#include <cmath>

#include "GameClass/LocalDataModule/LocalTable.h"

// A player's values by property id, as the game and the server both keep them. `exactValue` and `wholeValue`
// read them.

/// Adds to a value; it never goes below 0. What is added and taken away again leaves no rest behind.
inline void addTo(PropertyMap& values, int property, double amount) {
  constexpr double kSteps = 1000;
  double& value = values[property];
  value = std::max(std::round((value + amount) * kSteps) / kSteps, 0.0);
}
