#pragma once

#include <string>
#include <vector>

#include "GameClass/LocalDataModule/LocalTable.h"
#include "engine/graphics/Sprite.h"

// How windows show a building.

/// Gives the sprite the building's look, shrunk to the size in points.
void ShowBuildingPicture(eng::Sprite* sprite, int type, int level, eng::Size size);

/// What the building's level costs.
struct BuildPrice {
  int money = 0;  ///< the property id of a resource
  int amount = 0;
  bool isAffordable() const;
};
BuildPrice GetBuildPrice(const BuildKey& building);
/// How long the player's city works on it.
int GetBuildSeconds(const BuildKey& building);

/// The levels that something still needs, one in a line.
std::string GetNeedsText(const std::vector<BuildKey>& unmet);

/// What the building's level gives, a bar for each value against that of the highest level. With a next level
/// it also shows what that will add. The rows go down from the node's origin.
eng::Node* CreateBuildingValues(int type, int level, int nextLevel = 0);
