#include "GameClass/SubModule/WorldMapModule/WorldMapNetModule.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/FormatText.h"
#include "GameLayer/GeneralLayer/LocalizedString.h"
#include "engine/base/NotificationCenter.h"

void WorldMapNetModule::CTS_ReqRandomSetPlayerPos() {
  CommandMessage message = request(0x1011, 11);
  CustomIndicator::sharedInstance()->SendAndWait(message);
}

void WorldMapNetModule::STC_ReqRandomSetPlayerPosBack(CommandMessage* message) {
  constexpr int kRandomRelocation = 24102;
  const bool moved = message->ReadByte() == 1;
  const int x = message->ReadShort(), y = message->ReadShort();
  std::string text = LocalizedString("随机迁城失败", "WorldMapNetModule提示");
  if (moved && !message->CheckError()) {
    const int id = GeneralDataManage::sharedInstance()->GetPlayID();
    playerData<GamePlayerInfoManage>()->SetPlayerCoordinate(id, x, y);
    playerData<StorageDataManage>()->UseGood(kRandomRelocation, 1);
    text = LocalizedFormat("随机迁城成功，当前的坐标是%d,%d", "WorldMapNetModule提示", {x, y});
    eng::NotificationCenter::shared()->post("REFRESH_LITTLE_MAIN_CITY_POS");
  }
  AlertTell(text);
  eng::NotificationCenter::shared()->post("OPERATE_GOODS_BACK");
}

void WorldMapNetModule::cmdHandle(CommandMessage* message) {
  static constexpr Reply<WorldMapNetModule> kReplies[] = {
      {0x1011, 12, &WorldMapNetModule::STC_ReqRandomSetPlayerPosBack, kEndsWait},
  };
  parseReply(this, kReplies, message);
}
