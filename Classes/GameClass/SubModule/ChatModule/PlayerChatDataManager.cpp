#include "GameClass/SubModule/ChatModule/PlayerChatDataManager.h"

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/TDataType.h"

PlayerChatDataManager::PlayerChatDataManager()
    : BaseManager(kModuleID), templates_(eng::Dictionary::load("LocalPlists/Chat.plist")) {}

PlayersState<PlayerChatDataManager::State>& PlayerChatDataManager::states() {
  static PlayersState<State> states;
  return states;
}

void PlayerChatDataManager::FeedChatData(ChatData line) {
  if (line.type == ChatSystem) {
    state().lines[ChatSystem].clear();  // only the latest counts
    if (!FormatMessage(line)) return;
  } else {
    keep(line, ChatAll);
    if (line.type == ChatCountry) return;  // has no tab of its own
  }
  keep(line, line.type);
  post(line.type == ChatSystem ? "SYSTEM_MESSAGE_BACK" : "CHAT_MESSAGE_BACK",
       TDataType<ChatData>::create(line));
}

void PlayerChatDataManager::keep(const ChatData& line, int type) {
  constexpr size_t kMost = 30;
  std::deque<ChatData>& lines = state().lines[type];
  if (lines.size() >= kMost) lines.erase(lines.begin(), lines.begin() + 5);
  lines.push_back(line);
}

bool PlayerChatDataManager::FormatMessage(ChatData& line) const {
  const eng::Dictionary* entry =
      templates_ ? templates_->dictionary(std::to_string(line.messageId)) : nullptr;
  std::string text = entry ? entry->text("content") : "";
  const std::vector<std::string> fields = SplitString(line.content, ',');
  if (text.empty() || fields.empty()) return false;
  size_t place = 0;
  for (const std::string& field : fields) {
    place = text.find("%s", place);
    if (place == text.npos) break;
    text.replace(place, 2, field);
    place += field.size();  // a "%s" in a name is no placeholder
  }
  line.content = text;
  return true;
}
