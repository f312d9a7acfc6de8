#pragma once

#include "engine/scene/Layer.h"
#include "engine/scenefile/SceneReader.h"

/// The screen over the city: the player's values and the ways to all features.
class MainCityLayer : public eng::Layer {
 public:
  ENG_CREATE(MainCityLayer)
};

using MainCityLayerLoader = eng::LoaderOf<MainCityLayer>;
