#include "GameClass/SubModule/ChatModule/PlayerChatControl.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/VipData/LocalVipData.h"
#include "GameClass/SubModule/ChatModule/PlayerChatDataManager.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "engine/base/Dictionary.h"

static ChatData ownLine(ChatType type, const std::string& content) {
  ChatData line{.type = type,
                .senderId = GeneralDataManage::sharedInstance()->GetPlayID(),
                .content = ChatRules::plainText(content)};
  if (const PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo()) {
    line.senderName = eng::cutUtf8(own->nickname, ChatRules::kLongestName);
    if (own->vipFlag == 1) line.vipLevel = localData<LocalVipData>()->GetVIPLevel(own->vipPoints);
  }
  return line;
}

static bool keepSent(bool sent, const ChatData& line) {
  if (sent) playerData<PlayerChatDataManager>()->FeedChatData(line);
  return sent;
}

bool PlayerChatControl::SendChat_content_receiver(ChatType type, const std::string& content,
                                                  const ChatPartner& receiver) {
  ChatData line = ownLine(type, content);
  line.receiverName = receiver.name;
  const auto sendLine = [&line, type](const auto&... rest) {
    return send(0x100b, 1, u8(type), i32(line.senderId), line.senderName, line.content, rest...);
  };
  const i16 vip = i16(line.vipLevel);
  return keepSent(type == ChatPrivate   ? sendLine(i32(receiver.player), vip)
                  : type == ChatCountry ? sendLine(u8(1))
                                        : sendLine(vip),
                  line);
}

bool PlayerChatControl::SendUnionChat_content(unsigned alliance, const std::string& content) {
  const ChatData line = ownLine(ChatAlliance, content);
  return keepSent(
      send(0x1016, 1, i32(line.senderId), line.senderName, i32(alliance), line.content, i16(line.vipLevel)),
      line);
}

void PlayerChatControl::SendSystemMessage(const std::string& text, int messageType) {
  send(0x100b, 1, u8(ChatSystem), i32(0), "", text, i32(messageType));
}

void PlayerChatControl::leachKeyWords(std::string& text) {
  const eng::Dictionary* words = eng::Dictionary::load("LocalPlists/LeachKeyWord.plist");
  if (!words) return;
  for (const auto& [number, value] : words->values())
    if (const std::string word = words->text(number); !word.empty() && word != "*")
      replace_all_distinct(text, word, "*");
}
