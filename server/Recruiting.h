#pragma once

#include <ctime>
#include <vector>

namespace server {

struct Player;
class World;

/// What an inhabitant is about to do about an alliance.
struct Errand {
  time_t when = 0;        ///< 0 without one
  std::vector<int> whom;  ///< players whom he invites, or the alliance to which he applies
};

/// The inhabitants' alliances, the greatest of the strongest; `players` has the weakest first.
void ally(World& world, const std::vector<int>& players);

// Inhabitants answer within a minute or two; for others nothing happens.

/// To an application to his alliance, or to an invitation.
void expectAnswer(World& world, int player);
/// Two of those who have none hear of the alliance and apply to it.
void spreadWord(World& world, int alliance);

extern const struct Feature kRecruiting;

}  // namespace server
