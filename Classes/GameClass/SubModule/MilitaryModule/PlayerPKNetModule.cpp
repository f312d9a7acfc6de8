#include "GameClass/SubModule/MilitaryModule/PlayerPKNetModule.h"

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/SubModule/MilitaryModule/CPlayerKillDataManage.h"

void PlayerPKNetModule::CTS_RequestPKList() {
  ask(0x1018, 1);
}

void PlayerPKNetModule::STC_RequestPKListBack(CommandMessage* message) {
  const auto entries = message->ReadList(message->ReadShort(), [message] {
    PlayerKillInfo entry;
    entry.byteValue = message->ReadByte();
    entry.playerID = message->ReadInt();
    entry.firstCount = message->ReadInt();
    entry.secondCount = message->ReadInt();
    entry.shortValue = message->ReadShort();
    return entry;
  });
  if (message->CheckError()) return;
  auto* arena = playerData<CPlayerKillDataManage>();
  arena->ClearPKList();
  for (const PlayerKillInfo& entry : entries) arena->addPKListByInfo(entry);
}

void PlayerPKNetModule::CTS_SEND_PKBattle_Begin(int opponent, int value) {
  ask(0x100e, 56, i32(opponent), i16(value));
}

void PlayerPKNetModule::STC_GET_PKBattle_Begin_Back(CommandMessage* message) {
  PKBattleResult fight;
  fight.result = message->ReadByte();
  fight.target = message->ReadInt();
  fight.honours = message->ReadShort();
  fight.experience = message->ReadShort();
  fight.prizes = message->ReadList(message->ReadShort(), [message] {
    const int type = message->ReadByte(), id = message->ReadInt();
    return PrizeGoodStruct{type, id, message->ReadShort()};
  });
  fight.records = message->ReadList(message->ReadShort(), [message, position = 0]() mutable {
    const int first = message->ReadByte(), second = message->ReadByte();
    return PKBattleRecord{position++, first, second, message->ReadShort()};
  });
  if (message->CheckError()) return;

  auto* arena = playerData<CPlayerKillDataManage>();
  arena->startPKCD();
  if (PlayerKillInfo* own = arena->getLordPKInfo())
    ++(fight.result == 0 ? own->firstCount : own->secondCount);
  std::erase_if(fight.prizes, [](const PrizeGoodStruct& prize) { return prize.id == 0; });
  const auto& before = arena->getBattleResult().prizes;
  fight.prizes.insert(fight.prizes.begin(), before.begin(), before.end());
  arena->getBattleResult() = fight;
}

void PlayerPKNetModule::cmdHandle(CommandMessage* message) {
  static constexpr Reply<PlayerPKNetModule> kReplies[] = {
      {0x100e, 57, &PlayerPKNetModule::STC_GET_PKBattle_Begin_Back, kEndsWait},
      {0x1018, 2, &PlayerPKNetModule::STC_RequestPKListBack, kEndsWait},
  };
  parseReply(this, kReplies, message);
}
