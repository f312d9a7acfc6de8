#include "GameClass/SubModule/VIPModule/VIPNetModule.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/VIPModule/VIPManager.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "engine/base/Log.h"
#include "engine/base/NotificationCenter.h"

void VIPNetModule::GetVIPInfo() {
  send(0x1019, 1);
}

void VIPNetModule::cmdHandle(CommandMessage* message) {
  static constexpr Reply<VIPNetModule> kReplies[] = {{0x1019, 2, &VIPNetModule::GetVIPInfoBack}};
  parseReply(this, kReplies, message);
}

void VIPNetModule::GetVIPInfoBack(CommandMessage* message) {
  if (message->ReadByte() != 1) {
    eng::log("errorCode:%d\n", message->ReadByte());
    return;
  }
  CVIPPlayer player;
  player.id = GeneralDataManage::sharedInstance()->GetPlayID();
  player.active = message->ReadByte() == 1;
  player.points = message->ReadCount();
  player.begin.str_to_datetime(message->ReadString().c_str());
  player.end.str_to_datetime(message->ReadString().c_str());
  if (message->CheckError()) return;
  playerData<VIPManager>()->AddVIPPlayer(player);
  if (PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo()) {
    own->vipPoints = player.points;
    own->vipFlag = player.active;
  }
  eng::NotificationCenter::shared()->post("VIP_REFRESH");
}
