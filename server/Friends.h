#pragma once

#include <set>

namespace server {

class GameServer;
struct Player;

struct Friends {
  std::set<int> players;
  std::set<int> askers;  ///< who waits for his answer
};

/// The nearest neighbour asks the new player to be his friend.
void welcome(GameServer& game, const Player& newcomer);

extern const struct Feature kFriends;

}  // namespace server
