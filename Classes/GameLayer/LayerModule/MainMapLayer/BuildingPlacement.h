#pragma once

#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/LayerModule/MainMapLayer/TMXObjectGroupExtend.h"
#include "engine/ui/Menu.h"

class ObliqueMap;

/// Places a new building: it stands on the map, to be dragged, with a button to confirm and one to cancel
/// over it, until the server has answered.
class BuildingPlacement {
 public:
  explicit BuildingPlacement(ObliqueMap& map) : map_(map) {}

  bool isPlacing() const;
  /// Near the window's middle, in place of another new building.
  void createTempBuilding(int type, int level);
  /// Keeps the buttons over the building.
  void updateMenuPosition();
  void setConfirmEnabled(bool enabled);
  // Null while nothing is placed.
  MenuItemButton* getConfirmButton() const { return menu_ ? confirm_.get() : nullptr; }
  MenuItemButton* getCancelButton() const { return menu_ ? cancel_.get() : nullptr; }

  /// Tells the tutorial to have the building placed.
  void addGuideNode();

  /// The server's answer: the serial of the new building, or 0 when it refused.
  void addNewBuildBack(int serial);
  /// The work on a building has been cancelled; with its first construction the building goes.
  void CancelUpgradeBack(int serial);

 private:
  /// A free place for the building on the row or the column of the tile, or else the tile itself.
  Tile getCorrectCoord(const BuildingInfo& info, Tile start) const;
  /// Scrolls the tile into the window's middle.
  void moveMapToTarget(Tile tile);
  void afterAnimationMove();
  void addMenu();
  void removeTemp();
  void confirm();

  ObliqueMap& map_;
  eng::Ref<eng::Menu> menu_;
  eng::Ref<MenuItemButton> confirm_, cancel_;
};
