#pragma once

/// The building types, by which tables, protocol and requirements name a building. The game and the server
/// share them.
namespace BuildingType {
enum : int {
  City =
      1000,  ///< the city itself: its level is a value of the player, its table rows tell what a level needs
  Headquarters = 1001,
  Wall = 1002,
  Barracks = 1004,
  Warehouse = 1005,
  GoldMine = 1006,
  Academy = 1007,
  GuardTower = 1008,
  Blacksmith = 1009,
  MagickaValve = 1011,
};
}
