#pragma once

#include "GameClass/DefineModule/BaseManager.h"
#include "GameClass/DefineModule/ToPlayer.h"
#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"

/// Base of the net modules.
class CmdHandleDelegate : public BaseManager {
 public:
  using BaseManager::BaseManager;

  /// Gets the commands of every group and keeps to its own. The message is gone after the call.
  virtual void cmdHandle(CommandMessage* message) {}
  virtual void notifySocketState(const char*, int, int, const char*, int) {}
};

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
