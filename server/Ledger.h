#pragma once

#include <cstdint>

#include "GameClass/LocalDataModule/QuestData/QuestRecords.h"

namespace server {

struct Player;

// The one way in which players get and lose things: resources, the lord's experience, action points, honour
// and peerage points, recruits, goods and equipment, each by its id. The client reckons the same by itself.

/// Magicka and gold above the storage cap are lost; experience brings levels.
void give(Player& player, int id, int64_t count = 1);
/// False for equipment that `give` would lose.
bool hasRoom(const Player& player, int id, int64_t count = 1);
/// False, and nothing changes, when the player has less. A piece of equipment is any that isn't worn.
bool pay(Player& player, int id, int64_t count = 1);

/// What the player has of a quest's target, as the game measures it.
double progress(const Player& player, const Target& target);

/// Turns the lord's experience into levels.
void raiseLord(Player& player);

}  // namespace server
