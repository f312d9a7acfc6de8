/*
 * Exchanges the VIP messages with the server, all under command 0x1019, where the second number
 * tells requests (1 and 3) from replies (2 and 4). A membership reply replaces the record in
 * VIPManager and is copied to the player's own PlayerInfo. A gift reply marks the gift as received
 * and hands its prizes to TaskDataProvideModule.
 */
#include "GameClass/SubModule/VIPModule/VIPNetModule.h"

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/VipData/LocalVipData.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/QuestModule/TaskDataProvideModule.h"
#include "GameClass/SubModule/VIPModule/VIPManager.h"
#include "GameFunction.h"
#include "engine/base/Log.h"

void VIPNetModule::GetVIPInfo() {
  send(0x1019, 1);
}

void VIPNetModule::GetVIPGift(int gift) {
  ask(0x1019, 3, i32(gift));
}

void VIPNetModule::cmdHandle(CommandMessage* message) {
  static constexpr Reply<VIPNetModule> kReplies[] = {
      {0x1019, 2, &VIPNetModule::GetVIPInfoBack},
      {0x1019, 4, &VIPNetModule::GetVIPGiftBack, kEndsWait},
  };
  parseReply(this, kReplies, message);
}

void VIPNetModule::GetVIPInfoBack(CommandMessage* message) {
  // Anything but 1 is a refusal, followed by an error code; VIPManager then keeps what it had.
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
  const int gift = message->ReadInt();
  const bool isReceived = message->ReadByte() != 0;
  // Checked after the last read and before the first change, so a message that fails leaves the
  // stored data as it was.
  if (message->CheckError()) return;
  playerData<VIPManager>()->AddVIPPlayer(player);
  // A gift not yet received needs no entry, as VIPManager treats a missing id as still to be had.
  if (gift > 0 && isReceived) playerData<VIPManager>()->AddVIPGift(gift);
  if (PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo()) {
    own->vipPoints = player.points;
    own->vipFlag = player.active;
  }
}

void VIPNetModule::GetVIPGiftBack(CommandMessage* message) {
  // The reads follow the order of the message: the result byte first, then the gift's id.
  const int result = message->ReadByte(), id = message->ReadInt();
  if (!agreed(message, result)) return;
  playWAV("Sound/obtain_gold.wav");
  playerData<VIPManager>()->AddVIPGift(id);
  // A gift that the local table doesn't know stays marked as received, but no prizes are handed
  // out.
  if (const CVIPGift* gift = localData<LocalVipData>()->GetVIPGift(id))
    for (const CVIPPrize& prize : gift->prizes)
      controlModule<TaskDataProvideModule>()->Obtain(prize.id, prize.count);
}
