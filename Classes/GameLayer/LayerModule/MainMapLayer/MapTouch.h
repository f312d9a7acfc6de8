#pragma once

#include <chrono>
#include <optional>
#include <vector>

#include "GameLayer/LayerModule/MainMapLayer/TMXObjectGroupExtend.h"
#include "engine/touch/Touch.h"

class ObliqueMap;

/// What fingers do on the city map. One scrolls and flings it, two zoom it; a tap selects a building, and the
/// selected one, or the one that is being placed, is dragged.
class MapTouch {
 public:
  explicit MapTouch(ObliqueMap& map) : map_(map) {}

  void began(eng::Touch* touch);
  void moved(eng::Touch* touch);
  void ended(eng::Touch* touch);
  void cancelled(eng::Touch* touch);
  /// The touch that ends now has done its work on a button of the map.
  void skipTouchEnd() { skipsTouchEnd_ = true; }

  /// Null when no building is selected.
  MapBuilding* getSelected() const;
  void unSelectedSprite();
  /// Shows on the ground and on the confirm button whether the building could stand on the tile.
  bool detectMapCollision(const MapBuilding& building, Tile tile);

 private:
  static constexpr float kPinchThreshold = 1, kZoomStep = 1.02f, kBounceScale = 1.2f;

  struct Drag {
    int serial;
    Tile grab;  ///< the finger's tile, counted from the building's
    Tile tile;  ///< where the building is held now
  };

  /// The building that a finger can drag.
  int currentBuilding() const;
  MapBuilding* selectedObjectForLocation(eng::Vec2 place) const;
  void tap(const MapBuilding& building);
  void select(const MapBuilding& building);
  void zoom();
  void fling();
  void startDrag(const MapBuilding& building, eng::Vec2 place);
  void dragTo(eng::Vec2 place);
  /// The building stays where it was unless it is dropped on free ground.
  void endDrag(bool drops);
  void forget(eng::Touch* touch);

  ObliqueMap& map_;
  std::vector<eng::Ref<eng::Touch>> touches_;
  int selected_ = 0;
  std::optional<Drag> drag_;
  bool panning_ = false, skipsTouchEnd_ = false;
  eng::Vec2 lastPanDelta_;
  std::chrono::steady_clock::time_point lastMoveTime_;
};
