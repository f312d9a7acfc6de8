#pragma once

#include "SingleInstance.h"
#include "engine/graphics/NineSlice.h"

/// Lets a bar grow or shrink to another length.
class DynamicProgress {
 public:
  static DynamicProgress* getInstance() { return SingleInstance<DynamicProgress>::get(); }

  /// To this fraction of its background, in so many steps, `interval` seconds apart. It takes the place of
  /// whatever the bar is doing.
  void dynamicUpdate(eng::NineSlice* bar, float end, eng::Node* background, float steps, float interval);
};
