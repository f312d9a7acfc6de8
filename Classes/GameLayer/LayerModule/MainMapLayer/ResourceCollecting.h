#pragma once

#include "GameLayer/GeneralLayer/MenuExt.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/LayerModule/MainMapLayer/TMXObjectGroupExtend.h"

class ObliqueMap;

/// The buttons over gold mines and magicka valves that hold something to collect, and the collecting.
class ResourceCollecting {
 public:
  explicit ResourceCollecting(ObliqueMap& map) : map_(map) {}

  /// Does nothing for a building that produces nothing.
  void addButtonToChargeMenu(const MapBuilding& building);
  void removeButton(int serial);
  /// The button over the building, or null.
  MenuItemButton* getButton(int serial) const;
  void refreshChargeUI();
  /// As a press on the building's button; false when none shows.
  bool pressButton(int serial);
  /// Empties the building's store. What it held flies up.
  void chargeResource(int serial);

 private:
  /// Whether the warehouse has room for so much more of what the building type produces.
  static bool belowLimit(int buildType, int amount);
  void createLabelGoUp(eng::Vec2 place, int amount);
  void createParticleFly(eng::Vec2 place, float fullness, bool isGold);

  ObliqueMap& map_;
  eng::Ref<MenuExt> menu_;
};
