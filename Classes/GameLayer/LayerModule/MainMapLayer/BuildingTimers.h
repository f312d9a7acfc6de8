#pragma once

#include <array>
#include <map>

#include "GameLayer/GeneralLayer/ProgressBarLayer.h"
#include "GameLayer/LayerModule/MainMapLayer/TMXObjectGroupExtend.h"

class ObliqueMap;

/// Shows on the map where people build, how far they are, and what a new level looks like.
class BuildingTimers {
 public:
  explicit BuildingTimers(ObliqueMap& map) : map_(map) {}

  /// Whether work on the building goes on for a second or more.
  static bool isBuildBuilding(int serial);

  void refreshBuildingAnimateAndPressBar();
  void removeBuildingAnimateAndPressBar(int serial);
  /// Brings smoke, builder, bar and time to the building.
  void updateBuildingAnimatePosAndPressBar(const MapBuilding& building);

  /// The building has reached a new level.
  void updateBuildImage(int serial);
  /// The torches of the wall, as its level has them.
  void createAnimateForCityWall();

 private:
  struct Work {
    eng::Ref<eng::Sprite> smoke, hammer;
    eng::Ref<ProgressBarLayer> bar;
    eng::Ref<eng::BitmapLabel> time;

    std::array<eng::Node*, 4> nodes() const { return {smoke, hammer, bar, time}; }
  };
  Work createWork() const;

  ObliqueMap& map_;
  std::map<int, Work> works_;  // by the building's serial
  std::array<eng::Ref<eng::Sprite>, 4> torches_;
};
