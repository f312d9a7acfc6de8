#pragma once

#include <cstdint>

/// Lets the city and the lord's action points grow as the server does.
class PropertyGrow {
 public:
  PropertyGrow();
  /// With the values that the server has just told. Its minutes count, so that the player collects what it
  /// says he does.
  void begin();
  void Update();

 private:
  void PropertyByTimeUpdate();

  int64_t lastGrowth_, lastMobility_;
  bool firstRun_ = true;
};
