#pragma once

#include <deque>
#include <map>

#include "GameClass/DefineModule/BaseManager.h"
#include "GameClass/SubModule/ChatModule/ChatData.h"
#include "engine/base/Dictionary.h"

/// The latest chat lines since the login.
class PlayerChatDataManager : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::Chat;
  PlayerChatDataManager();

  /// Keeps the line where it was said and among all; "CHAT_MESSAGE_BACK" or "SYSTEM_MESSAGE_BACK" shows it,
  /// with a `TDataType<ChatData>`.
  void FeedChatData(ChatData line);
  /// The oldest first.
  const std::deque<ChatData>& GetChatData(int type) { return lines_[type]; }

  /// Puts the fields of a system line into its template; false where it has none.
  bool FormatMessage(ChatData& line) const;

  /// The channel that the player has chosen last: the main screen shows it again when he comes back.
  int shownType = ChatAll;

 private:
  void keep(const ChatData& line, int type);

  std::map<int, std::deque<ChatData>> lines_;
  eng::Ref<eng::Dictionary> templates_;
};
