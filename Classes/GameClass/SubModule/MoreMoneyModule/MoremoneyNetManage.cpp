#include "GameClass/SubModule/MoreMoneyModule/MoremoneyNetManage.h"

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/MoreMoneyModule/MoreMoneyControl.h"
#include "engine/base/Log.h"

void MoremoneyNetManage::cmdHandle(CommandMessage* message) {
  static constexpr Reply<MoremoneyNetManage> kReplies[] = {
      {0x1017, 2, &MoremoneyNetManage::GetRechargeInfoListBack, kEndsWait},
      {0x1017, 4, &MoremoneyNetManage::GetValidateKeyBack, kEndsWait},
      {0x1017, 6, &MoremoneyNetManage::RechargeBack, kEndsWait},
  };
  parseReply(this, kReplies, message);
}

/// Prices and amounts are counted in whole numbers later on.
static bool isAmount(float value) {
  return value >= 0 && value <= 100'000'000;
}

void MoremoneyNetManage::GetRechargeInfoListBack(CommandMessage* message) {
  const int result = message->ReadByte();
  if (result != 1) return eng::log("No recharge offers: %d", message->ReadByte());
  const auto offers = message->ReadList(message->ReadUShort(), [message] {
    RechargeInfo offer;
    offer.offerID = message->ReadInt();
    offer.kind = message->ReadByte();
    offer.price = message->ReadFloat();
    offer.amount = message->ReadFloat();
    return offer;
  });
  if (!agreed(message, result)) return;
  for (const RechargeInfo& offer : offers) {
    if (isAmount(offer.price) && isAmount(offer.amount)) {
      playerData<MoreMoneyDataManage>()->AddRechargeInfo(offer);
    } else {
      eng::log("Recharge offer %d has no usable price or amount", offer.offerID);
    }
  }
}

void MoremoneyNetManage::GetValidateKeyBack(CommandMessage* message) {
  const int key = message->ReadInt();
  if (message->CheckError() == 0) playerData<MoreMoneyDataManage>()->setValidateKey(key);
}

void MoremoneyNetManage::RechargeBack(CommandMessage* message) {
  const bool paid = message->ReadByte() == 1;
  const int error = paid ? 0 : message->ReadByte();
  const int offer = paid ? message->ReadInt() : 0, amount = paid ? message->ReadCount() : 0;
  if (message->CheckError() != 0 || (!paid && error == 0)) return;
  controlModule<MoreMoneyControl>()->RechargeComplete(error, offer, amount);
}
