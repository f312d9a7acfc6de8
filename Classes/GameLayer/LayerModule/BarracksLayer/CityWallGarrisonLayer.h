#pragma once

#include "GameLayer/GeneralLayer/TabWindow.h"
#include "GameLayer/LayerModule/BarracksLayer/TroopPicker.h"

/// The guard tower: how many soldiers of each class stand on the wall, and the allies who defend the city.
class CityWallGarrisonLayer : public TabWindow {
 public:
  /// For the building with this serial.
  static CityWallGarrisonLayer* createWithBuilding(int serial) {
    return eng::create<CityWallGarrisonLayer>(serial);
  }
  bool init(int serial);
  void close() override;

 private:
  void createGarrison();
  void refresh();
  void commit();

  int serial_ = 0, limit_ = 0;
  ArmyRules::Troops shown_;       // on the wall
  eng::Ref<eng::Node> garrison_;  // keeps the choice while the player looks at the allies
  eng::Ref<TroopPicker> picker_;
  eng::Ref<eng::BitmapLabel> total_;
};
