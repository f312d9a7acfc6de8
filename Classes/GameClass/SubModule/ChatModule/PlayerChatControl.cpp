#include "GameClass/SubModule/ChatModule/PlayerChatControl.h"

#include "GameClass/DefineModule/Request.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"

void PlayerChatControl::SendSystemMessage(const std::string& text, int messageType) {
  constexpr int kSystem = 4;
  CommandMessage message = request(0x100b, 1);
  message.WriteByte(kSystem);
  message.WriteInt(0);
  message.WriteString("");
  message.WriteString(text);
  message.WriteInt(messageType);
  NetCenter::sharedNetCenter()->sendCmd(message, true);
}
