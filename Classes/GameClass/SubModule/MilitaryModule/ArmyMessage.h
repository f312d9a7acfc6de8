#pragma once

#include "GameClass/Rules/BattleInfo.h"

class CommandMessage;

// What several of the army's messages hold.

/// "2013-05-01 12:00:00"
GameDate readDate(CommandMessage* message);
/// Counts and levels of the classes from the first one on, with their number before them. There may be fewer
/// or more than there are classes.
PlayerArmyInfo readPlayerArmy(CommandMessage* message);
