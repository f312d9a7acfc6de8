#pragma once

namespace server {

struct Player;

struct Building {
  int serial = 0, type = 0, x = 0, y = 0;
  int level = 0;     ///< 0 until its first construction is done
  float stored = 0;  ///< by a mine or valve
};

/// Null when there is none.
Building* findBuilding(Player& player, int serial);
/// The highest of the type; 0 when there is none.
int buildingLevel(const Player& player, int type);
int wallEndurance(const Player& player);
/// Whether the ground where it is, or is to be, is free for it.
bool mayStand(const Player& player, const Building& building);

extern const struct Feature kCity;

}  // namespace server
