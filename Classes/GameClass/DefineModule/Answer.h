#pragma once

#include "GameClass/DefineModule/ToPlayer.h"
#include "LocalizedString.h"
#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"
#include "engine/base/NotificationCenter.h"

// What nearly every answer of the game server needs.

/// Whether the server has agreed, in an answer that is whole. Its fields are read by then.
inline bool agreed(const CommandMessage* message, int result) {
  return result == 1 && message->CheckError() == 0;
}

/// Shows the player a text of the game.
inline void tell(const char* text) {
  AlertTell(LocalizedString(text));
}

/// Tells the open screens.
inline void post(const char* event, eng::Object* payload = nullptr) {
  eng::NotificationCenter::shared()->post(event, payload);
}
