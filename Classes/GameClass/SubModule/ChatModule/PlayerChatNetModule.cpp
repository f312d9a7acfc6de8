#include "GameClass/SubModule/ChatModule/PlayerChatNetModule.h"

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/ChatModule/PlayerChatDataManager.h"
#include "engine/base/Log.h"

void PlayerChatNetModule::cmdHandle(CommandMessage* message) {
  static constexpr Reply<PlayerChatNetModule> kReplies[] = {
      {0x100b, 2, &PlayerChatNetModule::ChatBack},
      {0x100b, 3, &PlayerChatNetModule::UnionChatBack},
      {0x1016, 2, &PlayerChatNetModule::ChatBack},
      {0x1016, 3, &PlayerChatNetModule::UnionChatBack},
  };
  parseReply(this, kReplies, message);
}

static void keep(const CommandMessage* message, ChatData line) {
  if (message->CheckError() != 0) return;
  for (std::string* text : {&line.senderName, &line.content}) FilterEmoji(*text);  // the font has none
  line.senderName = eng::cutUtf8(line.senderName, ChatRules::kLongestName);
  playerData<PlayerChatDataManager>()->FeedChatData(std::move(line));
}

void PlayerChatNetModule::ChatBack(CommandMessage* message) {
  if (message->ReadByte() != 1) return eng::log("world chat Back:%d", message->ReadByte());
  ChatData line;
  line.type = message->ReadUByte();
  line.senderId = message->ReadInt();
  line.senderName = message->ReadString();
  if (line.type == ChatPrivate) message->ReadInt();  // the receiver
  line.content = message->ReadString();
  message->ReadString();  // the time
  if (line.type == ChatCountry) {
    message->ReadByte();  // the country
  } else if (line.type == ChatSystem) {
    line.messageId = message->ReadInt();
  } else {
    line.vipLevel = message->ReadShort();
  }
  keep(message, std::move(line));
}

void PlayerChatNetModule::UnionChatBack(CommandMessage* message) {
  ChatData line{.type = ChatAlliance};
  line.senderId = message->ReadInt();
  line.senderName = message->ReadString();
  message->ReadInt();  // the alliance
  line.content = message->ReadString();
  line.vipLevel = message->ReadShort();
  keep(message, std::move(line));
}
