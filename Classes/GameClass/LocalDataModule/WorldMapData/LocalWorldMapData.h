#pragma once

#include <vector>

#include "GameClass/DefineModule/BaseManager.h"

struct WorldMapCityStruct {
  int id = 0;
  int x = 0;
  int y = 0;
};

/// The world map's fixed cities. There are none: no table lists any.
class LocalWorldMapData : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::WorldMap;
  LocalWorldMapData() : BaseManager(kModuleID) { InitWorldMapPos(); }

  void InitWorldMapPos() {}
  std::vector<const WorldMapCityStruct*> GetWorldCity(int cityID) const { return {}; }
  std::vector<const WorldMapCityStruct*> GetWorldAllCity() const { return {}; }
  /// The city at a place, or null.
  const WorldMapCityStruct* CheckPosWorldCity(int x, int y) const { return nullptr; }
};
