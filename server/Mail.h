#pragma once

#include <string>
#include <vector>

namespace server {

class GameServer;
struct Player;

/// A letter, or a message of the system with raw fields that the game makes readable.
struct Mail {
  int id = 0, type = 0, sender = 0;
  std::string title, text;
  bool read = false;
};

void fileMail(GameServer& game, Player& player, Mail mail);

extern const struct Feature kMail;

}  // namespace server
