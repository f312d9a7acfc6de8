#pragma once

#include "server/World.h"

namespace server {

/// The player's city has fallen and has no place on the map.
bool isExiled(const Player& player);
void exile(Player& player);
/// Ends an exile too.
void moveCity(Player& player, World::Cell cell);

extern const struct Feature kWorldMap;

}  // namespace server
