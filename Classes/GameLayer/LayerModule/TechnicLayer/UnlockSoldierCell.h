#pragma once

#include "engine/scene/Node.h"

/// A soldier class with its picture, its name and a level, read from "UnlockSoldierCell".
class UnlockSoldierCell : public eng::Node {
 public:
  ENG_CREATE(UnlockSoldierCell)

  void initWithSoldierIDAndLevel(int soldier, int level);
};
