#pragma once

#include "GameClass/DefineModule/BaseManager.h"

class CommandMessage;

/// Base of the net modules. They find the method for a reply by `parseReply`.
class CmdHandleDelegate : public BaseManager {
 public:
  using BaseManager::BaseManager;

  /// Gets the commands of every group and keeps to its own. The message is gone after the call.
  virtual void cmdHandle(CommandMessage* message) {}
  virtual void notifySocketState(const char*, int, int, const char*, int) {}
};
