#pragma once

#include "GameLayer/LayerModule/MainMapLayer/BuildingPlacement.h"
#include "GameLayer/LayerModule/MainMapLayer/BuildingTimers.h"
#include "GameLayer/LayerModule/MainMapLayer/MapTouch.h"
#include "GameLayer/LayerModule/MainMapLayer/PopMenuManager.h"
#include "GameLayer/LayerModule/MainMapLayer/ResourceCollecting.h"
#include "GameLayer/LayerModule/MainMapLayer/TMXObjectGroupExtend.h"
#include "GameLayer/ViewUpdateDelegate.h"
#include "engine/scene/Layer.h"

/// The city: its ground and buildings, which the player scrolls, zooms, selects and moves. This class shows them
/// and knows where what is; each of its parts does one thing with them.
class ObliqueMap : public eng::Layer, public ViewUpdateDelegate {
 public:
  static constexpr int kTag = 66;
  static constexpr float kMaxScale = 2.2f;

  ENG_CREATE(ObliqueMap)
  /// The map that is shown, or null.
  static ObliqueMap* current();

  bool init() override;
  void onEnter() override;
  void onExit() override;
  void Update(float dt) override;

  /// Its scale, anchor and position are what the player sees of the city.
  eng::TileMap* getMainMap() const { return mainMap_; }
  TMXObjectGroupExtend* getOgeLayer() const { return buildings_; }
  /// Keeps what the player sees of the city, over a restart too.
  void saveView() const;
  void restoreView();

  /// Lets the player place a new building.
  void createTempBuilding(int type, int level) { placement_.createTempBuilding(type, level); }
  bool getIsBuildingTempExist() const { return placement_.isPlacing(); }
  /// Opens the menu of the building whose serial is in the box.
  void createBtnList(eng::Object* serial);
  void removeBtnList();

  // --- for the map's parts
  MapTouch& touch() { return touch_; }
  BuildingPlacement& placement() { return placement_; }
  BuildingTimers& timers() { return timers_; }
  ResourceCollecting& collecting() { return collecting_; }

  /// The smallest scale at which the map still covers the window.
  float getMinScale() const;
  /// From now on the map is scaled about this place of the window.
  void setMapAnchorAndPosition(eng::Vec2 place);
};
