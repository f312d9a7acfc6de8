#include "GameClass/SubModule/AwardModule/AwardNet.h"

#include <utility>

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/DefineModule/Screens.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/RewardData/LocalRewardData.h"
#include "GameClass/SubModule/AwardModule/AwardData.h"
#include "GameClass/SubModule/QuestModule/TaskDataProvideModule.h"
#include "GameFunction.h"

void AwardNet::CTS_RequestAwardInfo() {
  send(0x101c, 1);
}
void AwardNet::CTS_GainLevelReward(int index) {
  ask(0x101c, 3, i32(index));
}
void AwardNet::CTS_GainRechargeReward(int index) {
  ask(0x101c, 5, i32(index));
}
void AwardNet::CTS_RequestContinueLoginDays() {
  opensDraw_ = true;
  CTS_RequestNewDay();
}
void AwardNet::CTS_RequestNewDay() {
  playerData<AwardData>()->askedForDay();
  send(0x1015, 1);
}
void AwardNet::CTS_RequestEverydayAward() {
  ask(0x1015, 3);
}

void AwardNet::cmdHandle(CommandMessage* message) {
  static constexpr Reply<AwardNet> kReplies[] = {
      {0x101c, 2, &AwardNet::STC_RequestAwardInfoBack},
      {0x101c, 4, &AwardNet::STC_GainLevelRewardBack, kEndsWait},
      {0x101c, 6, &AwardNet::STC_GainRechargeRewardBack, kEndsWait},
      {0x1015, 2, &AwardNet::STC_RequestContinueLoginDaysBack},
      {0x1015, 4, &AwardNet::STC_RequestEverydayAwardBack, kEndsWait},
      {0x1017, 6, &AwardNet::STC_Recharged},
  };
  parseReply(this, kReplies, message);
}

void AwardNet::STC_RequestAwardInfoBack(CommandMessage* message) {
  const int result = message->ReadByte();
  const auto readIndexes = [message] {
    return message->ReadList(message->ReadInt(), [message] { return message->ReadCount(); });
  };
  std::vector<int> levels = readIndexes(), recharges = readIndexes();
  const int money = message->ReadCount();
  if (agreed(message, result))
    playerData<AwardData>()->setGetedRewards(std::move(levels), std::move(recharges), money);
}

static void credit(const std::map<int, int>& prizes) {
  for (const auto& [id, count] : prizes) controlModule<TaskDataProvideModule>()->Obtain(id, count);
  tellInPassing("领取成功");
  playWAV("Sound/obtain_gold.wav");
}

/// Tells by the server's error code why there is no gift.
static void tellRefusal(int error) {
  constexpr const char* kReasons[] = {"君主等级不足", "该等级礼包已经领取过了", "充值金额不足",
                                      "该充值礼包已经领取过了"};
  if (error >= 0 && error < int(std::size(kReasons))) tellInPassing(kReasons[error]);
}

void AwardNet::STC_GainLevelRewardBack(CommandMessage* message) {
  if (message->ReadByte() != 1) return tellRefusal(message->ReadByte());
  const int index = message->ReadCount();
  if (message->CheckError()) return;
  std::map<int, int> prizes;
  localData<LocalRewardData>()->getLevelRewardByIndex(index, prizes);
  playerData<AwardData>()->addGetedLevelRewardIndex(index);
  credit(prizes);
}

void AwardNet::STC_GainRechargeRewardBack(CommandMessage* message) {
  if (message->ReadByte() != 1) return tellRefusal(message->ReadByte());
  const int index = message->ReadCount();
  if (message->CheckError()) return;
  std::map<int, int> prizes;
  localData<LocalRewardData>()->getRechargeRewardByIndex(index, prizes);
  playerData<AwardData>()->addGetedRechargeRewardIndex(index);
  credit(prizes);
}

void AwardNet::STC_RequestContinueLoginDaysBack(CommandMessage* message) {
  const int result = message->ReadByte();
  const int days = message->ReadCount(), drawn = message->ReadCount();
  auto prizes = message->ReadList(message->ReadInt(), [message] {
    const int id = message->ReadInt();
    return Award_Struct{id, message->ReadCount()};
  });
  const bool opens = std::exchange(opensDraw_, false);
  auto* awards = playerData<AwardData>();
  if (result == 0) awards->setNoDrawsLeft();
  if (!agreed(message, result)) return;
  awards->setLogindays(days, drawn);
  awards->setEverydayAwardList(std::move(prizes));
  awards->setTodayAward({});
  if (opens) showDailyDraw();
}

void AwardNet::STC_RequestEverydayAwardBack(CommandMessage* message) {
  const int result = message->ReadByte();
  const int days = message->ReadCount(), drawn = message->ReadCount(), id = message->ReadInt();
  const Award_Struct won{id, message->ReadCount()};
  const bool drew = agreed(message, result);
  auto* awards = playerData<AwardData>();
  awards->setTodayAward(drew ? won : Award_Struct());
  if (drew) {
    awards->setLogindays(days, drawn);
    controlModule<TaskDataProvideModule>()->Obtain(won.id, won.count);
  } else if (result != 1) {
    tell("今日剩余次数已用完");
  }
  post("EVERYDAY_AWARD");
}

/// A payment may have brought a gift.
void AwardNet::STC_Recharged(CommandMessage*) {
  CTS_RequestAwardInfo();
}
