#pragma once

#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapControl.h"
#include "engine/scene/Layer.h"

/// What lies over the world map.
class WorldMainLayer : public eng::Layer {
 public:
  ENG_CREATE(WorldMainLayer)
  static WorldMainLayer* getInstance() { return nullptr; }
  void updateLittleScreenPos(eng::Node* map) {}
};

class WorldGotoCityBtn : public eng::Layer {
 public:
  static WorldGotoCityBtn* getInstance() {
    static eng::Ref<WorldGotoCityBtn> one = new WorldGotoCityBtn;
    return one;
  }
  void BtnSelfPressed() { controlModule<WorldMapControl>()->TransCameraToPlayer(-1, -1); }
};
