#pragma once

#include "engine/scene/Layer.h"

/// The world map.
class WorldMapLayer : public eng::Layer {
 public:
  ENG_CREATE(WorldMapLayer)
  static eng::Node* scene() { return eng::Node::create(); }
};
