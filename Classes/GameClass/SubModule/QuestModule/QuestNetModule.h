#pragma once

#include "GameClass/DefineModule/CmdHandleDelegate.h"

/// Talks to the server for the quest manager.
class QuestNetModule : public CmdHandleDelegate {
 public:
  static constexpr int kModuleID = ModuleID::Quest;
  QuestNetModule() : CmdHandleDelegate(kModuleID) {}

  void GetEventList();
  void GetQuestList();
  void GetMonarchQuestList();
  void ClaimEventPrize(int id);
  void ClaimQuestPrize(int id);
  void DoMonarchQuest(int id);
  void SpeedupMonarchQuest_type_MoneyType(int id, int type, int moneyProperty);

  void cmdHandle(CommandMessage* message) override;

 private:
  void GetEventListBack(CommandMessage* message);
  void GetQuestListBack(CommandMessage* message);
  void GetMonarchQuestListBack(CommandMessage* message);
  void ClaimEventPrizeFinish(CommandMessage* message);
  void QuestFinish(CommandMessage* message);
  void ClaimQuestPrizeFinish(CommandMessage* message);
  void DoMonarchQuestFinish(CommandMessage* message);
  void MonarchQuestFinish(CommandMessage* message);
  void SpeedupMonarchQuestFinish(CommandMessage* message);
};
