#pragma once

#include <array>
#include <string>

/// A way's seconds: as it is, and with all but the soldiers' own speed.
struct TravelTime {
  int distance = 0, seconds = 0;
};
TravelTime TimeToMonster(int monster);
/// Of a player with a public record.
TravelTime TimeToPlayer(int player);
/// With what VIP members and the lord save on the way to a monster or an ally.
int TimeWithBonuses(int distance);

/// Of a monster or a player; "m" and the id of a player who isn't known yet.
std::string TargetName(int id);

/// What speaks against fighting or helping a player in this state (`Property::CityState`): the text for
/// newcomers, truce or exile. Null when nothing does, "" when there is nothing to tell.
const char* StateRefusal(int state, const std::array<const char*, 3>& texts);
/// How many armies may help a member of the player's alliance; 0 without one.
int HelpLimit();
