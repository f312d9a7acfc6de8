#pragma once

#include "engine/scene/Layer.h"

/// A small picture for each effect of goods that runs; a touch tells what it does and how long.
class BufLayer : public eng::Layer {
 public:
  ENG_CREATE(BufLayer)
  void onEnter() override;
  /// The row stands below this place of the parent.
  void setpoint(eng::Vec2 point) { point_ = point; }
  void refreshBufLayer();

 private:
  eng::Vec2 point_;
};
