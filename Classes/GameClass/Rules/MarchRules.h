#pragma once

#include "GameClass/Rules/ArmyRules.h"
#include "engine/base/Geometry.h"

/// How long armies march, for the game and the server. Each step takes the seconds of the one before.
namespace MarchRules {

/// Between two cells of the world map.
int seconds(const PropertyMap& lord, eng::Vec2 from, eng::Vec2 to);
/// VIP members save minutes on long ways to monsters and allies.
int withVip(int seconds, int minutes);
int withStamina(const PropertyMap& lord, int seconds);
/// The slowest class sets the pace, up to twice the normal one.
int withSoldiers(const std::map<int, int>& levels, const ArmyRules::Troops& troops, int seconds);

}  // namespace MarchRules
