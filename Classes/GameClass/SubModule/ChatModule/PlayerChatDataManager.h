#pragma once

#include <deque>
#include <map>

#include "GameClass/DefineModule/BaseManager.h"
#include "GameClass/DefineModule/PlayersState.h"
#include "GameClass/SubModule/ChatModule/ChatData.h"
#include "engine/base/Dictionary.h"

/// What the player has open in the chat.
struct ChatInput {
  bool isOpen = false;  ///< the window, not only the strip
  int type = ChatAll;   ///< the channel
  ChatPartner partner = {};
  std::string text = {};  ///< typed so far
};

/// The latest chat lines. They stay through a lost connection, until another player logs in.
class PlayerChatDataManager : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::Chat;
  PlayerChatDataManager();

  /// Keeps the line where it was said and among all; "CHAT_MESSAGE_BACK" or "SYSTEM_MESSAGE_BACK" shows it,
  /// with a `TDataType<ChatData>`.
  void FeedChatData(ChatData line);
  /// The oldest first.
  const std::deque<ChatData>& GetChatData(int type) { return state().lines[type]; }
  ChatInput& input() { return state().input; }
  /// When the game ends.
  static void forget() { states().forget(); }

  /// Puts the fields of a system line into its template; false where it has none.
  bool FormatMessage(ChatData& line) const;

 private:
  struct State {
    std::map<int, std::deque<ChatData>> lines = {};
    ChatInput input = {};
  };
  static PlayersState<State>& states();
  static State& state() { return states().get(); }
  static void keep(const ChatData& line, int type);

  eng::Ref<eng::Dictionary> templates_;
};
