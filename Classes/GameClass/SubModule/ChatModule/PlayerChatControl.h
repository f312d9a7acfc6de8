#pragma once

#include "GameClass/DefineModule/BaseControl.h"
#include "GameClass/SubModule/ChatModule/ChatData.h"

/// Sends the player's chat lines. One that went out is shown at once: the server doesn't send it back. Where
/// it couldn't, it is false and nothing was said.
class PlayerChatControl : public BaseControl {
 public:
  static constexpr int kModuleID = ModuleID::Chat;
  PlayerChatControl() : BaseControl(kModuleID) {}

  /// To the world, the country or one player.
  bool SendChat_content_receiver(ChatType type, const std::string& content, const ChatPartner& receiver = {});
  bool SendUnionChat_content(unsigned alliance, const std::string& content);
  /// A line that tells everybody what has happened: the fields of its type's template in "Chat.plist", joined
  /// by ",". Names go through `ChatRules::field`.
  void SendSystemMessage(const std::string& text, int messageType);

  /// Puts a "*" in the place of each bad word. Chat lines go out as they are typed.
  static void leachKeyWords(std::string& text);
};
