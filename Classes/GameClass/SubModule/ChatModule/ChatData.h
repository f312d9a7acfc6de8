#pragma once

#include <string>

#include "GameClass/Rules/ChatRules.h"

/// One chat line.
struct ChatData {
  int type = ChatWorld;
  int senderId = 0;
  std::string senderName = {};
  std::string content = {};       ///< may hold markup, see `parseChatText`
  int vipLevel = 0;               ///< the sender's; 0 for who is no VIP
  int messageId = 0;              ///< of a system line: its template in "Chat.plist"
  std::string receiverName = {};  ///< of the player's own private lines
};

struct ChatPartner {
  int player = 0;
  std::string name;
};
