#include "GameClass/SubModule/QuestModule/QuestNetModule.h"

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/SubModule/QuestModule/QuestManager.h"
#include "GameFunction.h"

static QuestManager* manager() {
  return playerData<QuestManager>();
}

void QuestNetModule::GetEventList() {
  send(0x100d, 1);
}

void QuestNetModule::GetQuestList() {
  send(0x100d, 3);
}

void QuestNetModule::GetMonarchQuestList() {
  send(0x100d, 5);
}

void QuestNetModule::ClaimEventPrize(int id) {
  ask(0x100d, 7, i32(id));
}

void QuestNetModule::ClaimQuestPrize(int id) {
  ask(0x100d, 10, i32(id));
}

void QuestNetModule::DoMonarchQuest(int id) {
  ask(0x100d, 12, i32(id));
}

void QuestNetModule::SpeedupMonarchQuest_type_MoneyType(int id, int type, int moneyProperty) {
  ask(0x100d, 16, i32(id), u8(type), i32(moneyProperty));
}

void QuestNetModule::cmdHandle(CommandMessage* message) {
  static constexpr Reply<QuestNetModule> kReplies[] = {
      {0x100d, 2, &QuestNetModule::GetEventListBack},
      {0x100d, 4, &QuestNetModule::GetQuestListBack},
      {0x100d, 6, &QuestNetModule::GetMonarchQuestListBack},
      {0x100d, 8, &QuestNetModule::ClaimEventPrizeFinish, kEndsWait},
      {0x100d, 9, &QuestNetModule::QuestFinish},
      {0x100d, 11, &QuestNetModule::ClaimQuestPrizeFinish, kEndsWait},
      {0x100d, 13, &QuestNetModule::DoMonarchQuestFinish, kEndsWait},
      {0x100d, 14, &QuestNetModule::MonarchQuestFinish},
      {0x100d, 17, &QuestNetModule::SpeedupMonarchQuestFinish, kEndsWait},
  };
  parseReply(this, kReplies, message);
}

void QuestNetModule::GetEventListBack(CommandMessage* message) {
  const int result = message->ReadByte();
  auto quests = message->ReadList(message->ReadShort(), [message] {
    const int id = message->ReadInt();
    return PlayerEventQuest{id, message->ReadByte() == 1};
  });
  if (!agreed(message, result)) return;
  std::erase_if(quests,
                [](const PlayerEventQuest& quest) { return !manager()->IsEventQuestRunning(quest.id); });
  manager()->GetEventQuest() = std::move(quests);
}

void QuestNetModule::GetQuestListBack(CommandMessage* message) {
  const int result = message->ReadByte();
  auto quests = message->ReadList(message->ReadShort(), [message] {
    const int id = message->ReadInt();
    return PlayerQuest{id, QuestStatus(message->ReadByte())};
  });
  if (!agreed(message, result)) return;
  std::erase_if(quests, [](const PlayerQuest& quest) { return quest.status == QuestClaimed; });
  manager()->GetQuest() = std::move(quests);
}

void QuestNetModule::GetMonarchQuestListBack(CommandMessage* message) {
  const int result = message->ReadByte();
  auto quests = message->ReadList(message->ReadShort(), [message] {
    PlayerMonarchQuest quest;
    quest.id = message->ReadInt();
    quest.status = MonarchQuestStatus(message->ReadByte());
    quest.start = message->ReadString();
    quest.spedUp = message->ReadCount();
    return quest;
  });
  if (!agreed(message, result)) return;
  std::erase_if(quests, [](const PlayerMonarchQuest& quest) { return quest.status > MonarchCooling; });
  manager()->GetMonarchQuest() = std::move(quests);
}

void QuestNetModule::ClaimEventPrizeFinish(CommandMessage* message) {
  const int result = message->ReadByte(), id = message->ReadInt();
  if (!agreed(message, result)) return;
  manager()->ClaimEventQuestPrizeFinish(id);
  playWAV("Sound/obtain_gold.wav");
}

void QuestNetModule::QuestFinish(CommandMessage* message) {
  const int id = message->ReadInt(), status = message->ReadByte();
  if (message->CheckError() == 0) manager()->QuestFinish(id, QuestStatus(status));
}

void QuestNetModule::ClaimQuestPrizeFinish(CommandMessage* message) {
  const int result = message->ReadByte(), id = message->ReadInt();
  if (!agreed(message, result)) return;
  manager()->ClaimQuestPrizeFinish(id);
  playWAV("Sound/obtain_gold.wav");
}

void QuestNetModule::DoMonarchQuestFinish(CommandMessage* message) {
  const int result = message->ReadByte(), id = message->ReadInt();
  if (!agreed(message, result)) return tell("君主执行失败！");
  manager()->DoMonarchQuestFinish(id);
  playWAV("Sound/monarch_quest_start.wav");
}

void QuestNetModule::MonarchQuestFinish(CommandMessage* message) {
  const int id = message->ReadInt(), status = message->ReadByte();
  if (message->CheckError()) return;
  if (status == MonarchCooling) manager()->MonarchQuestFinish(id, MonarchRunning, MonarchCooling);
  if (status == MonarchReady) manager()->MonarchQuestFinish(id, MonarchCooling, MonarchReady);
}

void QuestNetModule::SpeedupMonarchQuestFinish(CommandMessage* message) {
  const int result = message->ReadByte(), id = message->ReadInt(), seconds = message->ReadCount(),
            cost = message->ReadCount(), money = message->ReadInt();
  if (!agreed(message, result)) return tell("加速君主任务失败");
  playWAV("Sound/build_speedup.mp3");
  manager()->SpeedupMonarchQuestFinish(id, seconds, cost, money);
}
