#include "GameClass/DefineModule/Request.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameLayer/GeneralLayer/CustomIndicator.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"

CommandMessage request(unsigned short group, unsigned short action) {
  return request(group, action, GeneralDataManage::sharedInstance()->GetPlayID());
}

CommandMessage request(unsigned short group, unsigned short action, int target) {
  CommandMessage message(group);
  message.PutAction(action).SetTargetID(target);
  return message;
}

bool ask(CommandMessage message) {
  return CustomIndicator::sharedInstance()->SendAndWait(message);
}

bool send(CommandMessage message) {
  return NetCenter::sharedNetCenter()->sendCmd(message, true);
}
