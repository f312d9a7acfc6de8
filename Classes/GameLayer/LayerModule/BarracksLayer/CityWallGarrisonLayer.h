#pragma once

#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "GameLayer/LayerModule/BarracksLayer/TroopPicker.h"

/// The guard tower: how many soldiers of each class stand on the wall.
class CityWallGarrisonLayer : public WindowLayer {
 public:
  /// For the building with this serial.
  static CityWallGarrisonLayer* createWithBuilding(int serial) {
    return eng::create<CityWallGarrisonLayer>(serial);
  }
  bool init(int serial);
  void close() override;

 private:
  void addTabs();
  void refresh();
  void commit();

  int serial_ = 0, limit_ = 0;
  eng::Ref<TroopPicker> picker_;
  eng::Ref<eng::BitmapLabel> total_;
};
