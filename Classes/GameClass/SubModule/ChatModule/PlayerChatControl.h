#pragma once

#include <string>

#include "GameClass/DefineModule/BaseControl.h"

/// Sends the player's chat lines.
class PlayerChatControl : public BaseControl {
 public:
  static constexpr int kModuleID = ModuleID::Chat;
  PlayerChatControl() : BaseControl(kModuleID) {}

  /// A line that tells everybody what has happened: the fields of its type's template in "Chat.plist", joined
  /// by ",".
  void SendSystemMessage(const std::string& text, int messageType);
};
