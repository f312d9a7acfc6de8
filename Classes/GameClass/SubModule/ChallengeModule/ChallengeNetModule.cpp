#include "GameClass/SubModule/ChallengeModule/ChallengeNetModule.h"

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/SubModule/ChallengeModule/ChallengeDataModule.h"

namespace {

constexpr int kChallengeGroup = 0x101a, kArmies = 5;

ChallengeDataModule& tower() {
  return *playerData<ChallengeDataModule>();
}

/// The armies' numbers, by their slots.
std::vector<Single> readArmies(CommandMessage* message, int count = kArmies) {
  return message->ReadList(count, [message, slot = 0]() mutable {
    return Single{slot++, message->ReadCount()};
  });
}

CChallengeResultData readChallengeResult(CommandMessage* message) {
  CChallengeResultData result;
  result.floor = message->ReadShort();
  result.result = message->ReadByte() != 0;
  result.sent = readArmies(message);
  result.lost = readArmies(message);
  result.rewards = message->ReadList(message->ReadShort(), [message] {
    const int id = message->ReadInt();
    return Single{id, message->ReadCount()};
  });
  return result;
}

}  // namespace

void ChallengeNetModule::CTS_EnterChallenge() {
  ask(kChallengeGroup, 1);
}

void ChallengeNetModule::CTS_SetAutoChallenge() {
  ask(kChallengeGroup, 3, u8(tower().automatic));
}

void ChallengeNetModule::CTS_GiveupCurChallenge() {
  send(kChallengeGroup, 5, i16(tower().floor));
}

void ChallengeNetModule::CTS_BeginChallenge() {
  CommandMessage message = request(kChallengeGroup, 7);
  write(message, i16(tower().floor));
  for (const Single& army : tower().deployed) write(message, i32(army.value));
  ask(std::move(message));
}

void ChallengeNetModule::CTS_ChooseLevel() {
  send(kChallengeGroup, 11, i32(tower().floor));
}

void ChallengeNetModule::cmdHandle(CommandMessage* message) {
  static constexpr Reply<ChallengeNetModule> kReplies[] = {
      {kChallengeGroup, 2, &ChallengeNetModule::STC_EnterChallengeBack, kEndsWait},
      {kChallengeGroup, 4, &ChallengeNetModule::STC_SetAutoChallengeBack, kEndsWait},
      {kChallengeGroup, 6, &ChallengeNetModule::STC_GiveupCurChallengeBack},
      {kChallengeGroup, 8, &ChallengeNetModule::STC_BeginChallengeBack, kEndsWait},
      {kChallengeGroup, 10, &ChallengeNetModule::STC_ChallengeResultBack},
  };
  parseReply(this, kReplies, message);
}

void ChallengeNetModule::STC_EnterChallengeBack(CommandMessage* message) {
  ChallengeDataModule::Attempts free, paidByItems;
  for (auto* attempts : {&free, &paidByItems}) {
    attempts->used = message->ReadByte();
    attempts->most = message->ReadByte();
  }
  const int highest = message->ReadShort();
  const bool automatic = message->ReadByte() != 0;
  const int most = message->ReadShort(), floor = message->ReadShort();
  int time = tower().lastTime;
  if (message->ReadByte() == 0) time = message->ReadByte() != 0 ? message->ReadInt() : 0;
  auto results = message->ReadList(message->ReadShort(), [message] { return readChallengeResult(message); });
  if (message->CheckError()) return;
  tower().free = free;
  tower().paidByItems = paidByItems;
  tower().highestFloor = highest;
  tower().automatic = automatic;
  tower().mostChallenges = most;
  tower().floor = floor;
  tower().lastTime = time;
  tower().results = std::move(results);
}

void ChallengeNetModule::STC_SetAutoChallengeBack(CommandMessage* message) {
  const bool automatic = message->ReadByte() != 0;
  if (message->CheckError() == 0) tower().automatic = automatic;
}

void ChallengeNetModule::STC_GiveupCurChallengeBack(CommandMessage* message) {
  const bool changesMode = message->ReadByte() != 0, automatic = message->ReadByte() != 0;
  const int highest = message->ReadShort();
  if (message->CheckError()) return;
  if (changesMode) tower().automatic = automatic;
  tower().results.clear();
  tower().lastTime = 0;
  tower().highestFloor = highest;
}

void ChallengeNetModule::STC_BeginChallengeBack(CommandMessage* message) {
  if (message->ReadByte() != 1) {
    const char* reasons[] = {"闯楼正在进行!", "您今天的闯楼次数已经用完!", "您挑战的楼层出错!",
                             "请配置部队!"};
    if (const size_t reason = message->ReadByte(); reason < std::size(reasons)) tell(reasons[reason]);
    return;
  }
  const int time = message->ReadInt();
  std::vector<Single> left = readArmies(message);
  if (message->CheckError()) return;
  tower().lastTime = time;
  tower().left = std::move(left);
  tower().deployed.clear();
}

void ChallengeNetModule::STC_ChallengeResultBack(CommandMessage* message) {
  const int floor = message->ReadShort(), highest = message->ReadShort();
  const bool automatic = message->ReadByte() != 0;
  const int time = automatic ? message->ReadInt() : tower().lastTime;
  std::vector<Single> left = readArmies(message);
  CChallengeResultData result;
  result.floor = message->ReadShort();
  result.result = message->ReadByte() != 0;
  result.sent = readArmies(message, message->ReadShort());
  result.lost = readArmies(message, message->ReadShort());
  if (message->CheckError()) return;
  tower().floor = floor;
  tower().highestFloor = highest;
  tower().automatic = automatic;
  tower().lastTime = time;
  tower().left = std::move(left);
  tower().results.insert(tower().results.begin(), std::move(result));
}
