#pragma once

#include "engine/scene/ColorLayer.h"

/// A new player chooses who he is, and then enters the city.
class CreateRoleLayer : public eng::ColorLayer {
 public:
  ENG_CREATE(CreateRoleLayer)
  bool init() override;
  void registerWithTouchDispatcher() override;
  bool onTouchBegan(eng::Touch*, eng::TouchEvent*) override { return true; }

 private:
  void createDonePressed();
};
