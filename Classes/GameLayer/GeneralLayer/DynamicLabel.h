#pragma once

#include "SingleInstance.h"
#include "engine/text/BitmapLabel.h"

/// Lets a label count from the number that it shows to another one.
class DynamicLabel {
 public:
  static DynamicLabel* getInstance() { return SingleInstance<DynamicLabel>::get(); }

  /// In so many steps, `interval` seconds apart, of 1 at least. It takes the place of whatever the label is
  /// doing, also of an earlier count.
  void dynamicUpdate(eng::BitmapLabel* label, long long end, float steps, float interval);
};
