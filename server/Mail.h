#pragma once

#include <ctime>
#include <string>
#include <vector>

#include "GameClass/Rules/MailRules.h"

namespace server {

class GameServer;
struct Player;

/// A letter, or a message of the system with raw fields that the game makes readable.
struct Mail {
  int id = 0;
  int type = 0;  ///< a `MessageType`; 0 for a letter
  int sender = 0;
  std::string title = {}, text = {};
  int gift = 0, count = 0;  ///< what is attached
  time_t sent = 0;
  bool read = false, claimed = false;

  bool hasGift() const { return gift > 0 && count > 0 && !claimed; }
};

/// Into the player's mailbox; from a full one the oldest mail goes that waits for nothing.
void fileMail(GameServer& game, Player& player, Mail mail);

extern const struct Feature kMail;

}  // namespace server
