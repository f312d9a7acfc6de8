#pragma once

#include "GameClass/DefineModule/CmdHandleDelegate.h"

/// Hands the chat lines of others to the store.
class PlayerChatNetModule : public CmdHandleDelegate {
 public:
  static constexpr int kModuleID = ModuleID::Chat;
  PlayerChatNetModule() : CmdHandleDelegate(kModuleID) {}

  void cmdHandle(CommandMessage* message) override;

 private:
  void ChatBack(CommandMessage* message);
  void UnionChatBack(CommandMessage* message);
};
