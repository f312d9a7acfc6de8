#pragma once

#include <array>

#include "GameLayer/LayerModule/MainMapLayer/BuildingPlacement.h"
#include "GameLayer/LayerModule/MainMapLayer/BuildingTimers.h"
#include "GameLayer/LayerModule/MainMapLayer/MapTouch.h"
#include "GameLayer/LayerModule/MainMapLayer/PopMenuManager.h"
#include "GameLayer/LayerModule/MainMapLayer/ResourceCollecting.h"
#include "GameLayer/LayerModule/MainMapLayer/TMXObjectGroupExtend.h"
#include "GameLayer/ViewUpdateDelegate.h"
#include "engine/scene/Layer.h"

/// The city: its ground and its buildings. The map itself shows them and knows where what lies; each of its
/// parts does one thing with them.
class ObliqueMap : public eng::Layer, public ViewUpdateDelegate {
 public:
  static constexpr int kTag = 66;

  ENG_CREATE(ObliqueMap)
  /// The one that is shown, or null.
  static ObliqueMap* current();

  bool init() override;
  void onEnter() override;
  void onExit() override;
  void Update(float dt) override;
  bool onTouchBegan(eng::Touch* touch, eng::TouchEvent* event) override;
  void onTouchMoved(eng::Touch* touch, eng::TouchEvent* event) override { touch_.moved(touch); }
  void onTouchEnded(eng::Touch* touch, eng::TouchEvent* event) override { touch_.ended(touch); }
  void onTouchCancelled(eng::Touch* touch, eng::TouchEvent* event) override { touch_.cancelled(touch); }

  /// Its scale, anchor and position are what the player sees of the city.
  eng::TileMap* getMainMap() const { return mainMap_; }
  TMXObjectGroupExtend* getOgeLayer() const { return buildings_; }
  /// Keeps what the player sees of the city for the next time.
  void saveView() const;
  void restoreView();
  /// Lets the player place a new building.
  void createTempBuilding(int type, int level) { placement_.createTempBuilding(type, level); }
  bool getIsBuildingTempExist() const { return placement_.isPlacing(); }

  // --- what the map's parts ask of each other
  MapTouch& touch() { return touch_; }
  BuildingPlacement& placement() { return placement_; }
  BuildingTimers& timers() { return timers_; }
  ResourceCollecting& collecting() { return collecting_; }
  PopMenuManager& popMenu() { return popMenu_; }
  void createBtnList(int serial);
  void removeBtnList() { popMenu_.close(); }

  /// Shows a building of the city with all that belongs to it.
  void addBuilding(const BuildStruct& building);
  /// Plays the sound of a moved building and tells the server, unless the building is still being placed.
  void uploadNewCoord(const MapBuilding& building);

  // --- the view
  /// At this scale the map just covers the window.
  float getMinScale() const;
  /// From now on the map is scaled about this place of the window.
  void setMapAnchorAndPosition(eng::Vec2 place);
  /// {−1, −1} beside the city.
  Tile tilePosFromLocation(eng::Vec2 place) const;
  /// Where a building stands that is held at this place by its tile `grab`; always inside the city.
  Tile tilePosFromLocationForMoving(eng::Vec2 place, Tile grab, const BuildingInfo& info) const;

  // --- around a building
  /// A place on the map: in the middle of the building, at this fraction of its picture's height.
  eng::Vec2 getPositionForAnchorPoint(const MapBuilding& building, float height) const;
  /// Lower buildings are drawn over higher ones.
  void repositionSprite(const MapBuilding& building);
  /// Draws the building over all others while it is dragged.
  void beforeMoveBuild(const MapBuilding& building);
  void afterMoveBuild(const MapBuilding& building);
  /// Around the ground that the building takes on this tile. The wall gets none.
  void updateArrows(const MapBuilding& building, Tile tile);
  void hideArrows();
  /// Shows the building's name and level over it.
  void updateBuildLabelPos(const MapBuilding& building);
  void hideBuildLabel();

 private:
  bool loadMap();
  void setMapBounds();
  eng::Vec2 tileAt(eng::Vec2 place) const;

  eng::Ref<eng::TileMap> mainMap_;
  eng::Ref<TMXObjectGroupExtend> buildings_;
  std::array<eng::Ref<eng::Sprite>, 4> arrows_;
  eng::Ref<eng::BitmapLabel> name_, level_;
  MapTouch touch_{*this};
  BuildingPlacement placement_{*this};
  BuildingTimers timers_{*this};
  ResourceCollecting collecting_{*this};
  PopMenuManager popMenu_{*this};
};
