/*
 * Builds requests and hands them to NetCenter; the overloads of ask and send in the header all end
 * in the two functions here.
 */
#include "GameClass/DefineModule/Request.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/ToPlayer.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"

CommandMessage request(unsigned short group, unsigned short action) {
  // Before the login the player's id is 0, so such a request carries target 0.
  return request(group, action, GeneralDataManage::sharedInstance()->GetPlayID());
}

CommandMessage request(unsigned short group, unsigned short action, int target) {
  CommandMessage message(group);
  message.PutAction(action).SetTargetID(target);
  return message;
}

bool ask(CommandMessage message) {
  if (!send(std::move(message))) return false;
  startWaiting();
  return true;
}

bool send(CommandMessage message) {
  return NetCenter::sharedNetCenter()->sendCmd(message, true);
}
