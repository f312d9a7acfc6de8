#pragma once

#include "GameClass/Rules/BattleInfo.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"

/// The soldiers of an allied army, and their levels.
class AllianceDetailLayer : public WindowLayer {
 public:
  static AllianceDetailLayer* createWithArmyInfo(const PlayerArmyInfo& army) {
    return eng::create<AllianceDetailLayer>(army);
  }
  /// A higher window has room for buttons below.
  bool init(const PlayerArmyInfo& army, float height = 200);
};
