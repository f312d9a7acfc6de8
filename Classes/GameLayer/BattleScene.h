#pragma once

#include "engine/scene/Layer.h"

/// The scene of a battle: one layer.
class BattleScene : public eng::Layer {
 public:
  ENG_CREATE(BattleScene)
  static eng::Node* scene() {
    eng::Node* scene = eng::Node::create();
    scene->addChild(create(), 0, 0);
    return scene;
  }
};
