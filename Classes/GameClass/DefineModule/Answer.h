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

/// The reply ends the busy indicator that its request started.
inline constexpr bool kEndsWait = true;

/// A reply of the server and the method that parses it. A net module lists those that it knows in one table:
///
///     void ShopNet::cmdHandle(CommandMessage* message) {
///       static constexpr Reply<ShopNet> kReplies[] = {{0x1010, 6, &ShopNet::bought, kEndsWait}};
///       parseReply(this, kReplies, message);
///     }
template <class Module>
struct Reply {
  int group, action;
  void (Module::*parse)(CommandMessage* message);
  bool endsWait = false;
};

/// False for what isn't listed.
template <class Module, size_t count>
bool parseReply(Module* module, const Reply<Module> (&replies)[count], CommandMessage* message) {
  for (const Reply<Module>& reply : replies) {
    if (reply.group != message->Cmd() || reply.action != message->Action()) continue;
    if (reply.endsWait) stopWaiting();
    (module->*reply.parse)(message);
    return true;
  }
  return false;
}
