#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/graphics/Sprite.h"

// What the screens that show other players have in common. What they show follows the player's data: they set
// it anew every half second.

/// Asks once for the public record of each of these players. `asked` is a member of the window, so it asks
/// anew whenever it opens, and shows what is known meanwhile; only for who isn't known the player waits,
/// behind the busy indicator.
void FetchPlayers(const std::vector<int>& players, std::set<int>& asked);
/// Asks how a player is now, for what depends on it; behind the busy indicator.
void FetchPlayer(int player, eng::Callback<> done);

/// A name as short as narrow columns need it: four Chinese characters, or `letters` and up to two more.
std::string ShortName(const std::string& name, size_t letters = 10);
/// The name of the player's alliance, "无" without one, and "正在获取" until the server has told.
std::string AllianceNameOf(int player);
/// How a player with a public record stands to the logged-in one, such as "战斗" or "盟友".
struct PlayerStanding {
  const char* text;
  bool attackable;  ///< war can be declared on him
};
PlayerStanding StandingOf(int player);
/// The picture of the player's VIP level; hidden where he has none.
void ShowVipBadge(eng::Sprite* badge, int player);

// The buttons beside a player. What can't be done is told and not asked for.

void DeclareWarOn(int player);
void AskAsFriend(int player);
void BookmarkPlayer(int player);
/// Opens the quick shop with the scouting items.
void ScoutPlayer(int player);
