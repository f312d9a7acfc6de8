#include "GameClass/DefineModule/Request.h"

#include "GameClass/DefineModule/GeneralDataManage.h"

CommandMessage request(unsigned short group, unsigned short action) {
  return request(group, action, GeneralDataManage::sharedInstance()->GetPlayID());
}

CommandMessage request(unsigned short group, unsigned short action, int target) {
  CommandMessage message(group);
  message.PutAction(action).SetTargetID(target);
  return message;
}
