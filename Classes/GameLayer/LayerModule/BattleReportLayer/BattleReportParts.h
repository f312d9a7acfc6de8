#pragma once

#include "GameClass/Rules/BattleReport.h"
#include "engine/scene/Node.h"

// What the report shows of one side.

/// A monster, which has no numbers to show.
bool IsMonster(const CBattleResult& side);
/// "攻方" or "守方"
std::string SideWord(const CBattleResult& side);
/// The picture of the player or the monster, in its frame.
eng::Node* CreateSidePicture(const CBattleResult& side);
/// How many soldiers of each class there were, and how many are left.
eng::Node* CreateArmyTable(const CBattleResult& side);
/// What the defender's city has lost.
eng::Node* CreateCityLosses(const CBattleResult& defender, bool own);
