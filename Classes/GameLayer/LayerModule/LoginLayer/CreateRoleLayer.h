#pragma once

#include "engine/scene/ColorLayer.h"

/// A new player chooses who he is, and then enters the city.
class CreateRoleLayer : public eng::ColorLayer {
 public:
  ENG_CREATE(CreateRoleLayer)
  bool init() override;

 private:
  void createDonePressed();
};
