#pragma once

#include "GameClass/Rules/CityRecords.h"
#include "engine/ui/Menu.h"

class ObliqueMap;

/// The row of buttons at the window's lower edge with what a building can do.
class PopMenuManager {
 public:
  explicit PopMenuManager(ObliqueMap& map) : map_(map) {}
  /// Of the city that is shown, or null.
  static PopMenuManager* getInstance();

  /// The step of the tutorial in which a building of this type is placed, or 0. In the next two the player
  /// finishes it at once.
  static int getPlacingStep(int buildType);

  /// Replaces the menu that is open. A building that is gone gets none.
  void open(int serial);
  void close();
  /// Null while it is closed.
  eng::Menu* getMenu() const { return menu_; }
  bool isOpenFor(int serial) const { return menu_ && serial_ == serial; }
  /// Over the main screen's bottom bar, or in its place while it is hidden.
  void moveToRest();
  /// Shows what there is to collect.
  void refreshCollectButton(int serial, int amount);

 private:
  /// Has the tutorial point at the buttons.
  void afterShowAction();

  ObliqueMap& map_;
  int serial_ = 0;
  eng::Ref<eng::Menu> menu_;
};

/// Brings a building's menu back: its windows do so when they close.
void ReopenBuildingMenu(int serial);
