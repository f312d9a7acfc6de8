#pragma once

#include "SingleInstance.h"
#include "engine/scene/ColorLayer.h"

/// The busy overlay: as long as it runs, the player can touch nothing. One stop ends any number of starts.
class CustomIndicator {
 public:
  static CustomIndicator* sharedInstance() { return SingleInstance<CustomIndicator>::get(); }

  void StartRunningWithoutText();
  void StopRunning();
  bool isRunning() const { return overlay_ && overlay_->getParent(); }

 private:
  eng::Ref<eng::ColorLayer> overlay_;
};
