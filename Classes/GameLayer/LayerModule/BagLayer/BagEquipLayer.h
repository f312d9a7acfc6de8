#pragma once

#include "engine/scene/Layer.h"

/// The bag's page of equipment, with what the lord wears.
class BagEquipLayer : public eng::Layer {
 public:
  ENG_CREATE(BagEquipLayer)
  bool init() override;
};
