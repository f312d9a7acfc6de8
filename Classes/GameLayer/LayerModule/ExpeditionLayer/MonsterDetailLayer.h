#pragma once

#include "GameLayer/GeneralLayer/WindowLayer.h"

/// What a monster is, and what beating it brings.
class MonsterDetailLayer : public WindowLayer {
 public:
  static MonsterDetailLayer* createWithMonster(int monster) {
    return eng::create<MonsterDetailLayer>(monster);
  }
  bool init(int monster);
};
