#pragma once

#include <cstdint>

/// Lets the city and the lord's action points grow as the server does.
class PropertyGrow {
 public:
  PropertyGrow();
  void Update();

 private:
  void PropertyByTimeUpdate();

  int64_t lastGrowth_, lastMobility_;
  bool firstRun_ = true;
};
