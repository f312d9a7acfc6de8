#pragma once

#include <string>

/// A way's seconds: as it is, and with all but the soldiers' own speed.
struct TravelTime {
  int distance = 0, seconds = 0;
};
TravelTime TimeToMonster(int monster);
/// Of a player with a public record.
TravelTime TimeToPlayer(int player);

/// Of a monster or a player; "m" and the id of a player who isn't known yet.
std::string TargetName(int id);
