#pragma once

#include "GameClass/DefineModule/BaseManager.h"
#include "GameClass/LocalDataModule/QuestData/QuestRecords.h"
#include "engine/base/Dictionary.h"

enum QuestStatus : int { QuestOpen = 0, QuestFinished = 1, QuestClaimed = 2 };
enum MonarchQuestStatus : int { MonarchClosed = 0, MonarchReady = 1, MonarchRunning = 2, MonarchCooling = 3 };

struct PlayerEventQuest {
  int id = 0;
  bool claimed = false;
  bool operator==(const PlayerEventQuest&) const = default;
};

struct PlayerQuest {
  int id = 0;
  QuestStatus status = QuestOpen;
  bool operator==(const PlayerQuest&) const = default;
};

struct PlayerMonarchQuest {
  int id = 0;
  MonarchQuestStatus status = MonarchClosed;
  std::string start;  ///< "%Y-%m-%d %H:%M:%S"
  int spedUp = 0;     ///< seconds
  bool operator==(const PlayerMonarchQuest&) const = default;
};

/// The player's quests of the three kinds, and what he may claim or start. The server says when a growth
/// quest is finished; a monarch quest ends by itself.
class QuestManager : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::Quest;
  QuestManager();

  /// Once a second.
  void updateModule(float dt) override;
  void clearData() override;

  // Each asks the server; the former list stays until the answer comes.
  void InitEventData();
  void InitQuestData();
  void InitMonarchData();

  std::vector<PlayerEventQuest>& GetEventQuest() { return events_; }
  std::vector<PlayerQuest>& GetQuest() { return quests_; }
  std::vector<PlayerMonarchQuest>& GetMonarchQuest() { return monarch_; }
  // Null where the player has none.
  PlayerEventQuest* GetEventQuest(int id);
  PlayerQuest* GetQuest(int id);
  PlayerMonarchQuest* GetMonarchQuest(int id, MonarchQuestStatus status);

  // The texts of a quest (`LocalPlists/Quest.plist`); null where there are none.
  eng::Dictionary* GetEventQuestDic(int id) const { return textsOf("Event", id); }
  eng::Dictionary* GetQuestDic(int id) const { return textsOf("Quest", id); }
  eng::Dictionary* GetMonarchQuestDic(int id) const { return textsOf("Monarch", id); }

  // Event quests

  bool IsEventQuestRunning(int id) const;
  /// It runs and its targets are met, whether claimed or not.
  bool IsEventQuestPrizeCanClaim(int id) const;
  void ClaimEventQuestPrize(int id);
  void ClaimEventQuestPrizeFinish(int id);

  // Growth quests

  bool IsHaveFinishQuest() const { return getHaveFinishQuestNo() > 0; }
  /// How many prizes wait to be claimed.
  int getHaveFinishQuestNo() const;
  bool IsQuestFinish(int id);
  /// Tells the player when the bag has no room for the prizes.
  bool ClaimQuestPrize(int id);
  void ClaimQuestPrizeFinish(int id);
  void QuestFinish(int id, QuestStatus status);
  int GetQuestTargetNum(int questID, int kind, int id, int subID) const;
  int GetQuestCurrTargetNum(int kind, int id, int subID) const;

  // Monarch quests, of which one runs at a time

  bool IsMonarchQuestCanDo(int id);
  bool DoMonarchQuest(int id);
  void DoMonarchQuestFinish(int id);
  bool SpeedupMonarchQuest(int id, int type, int moneyProperty);
  void SpeedupMonarchQuestFinish(int id, int seconds, int cost, int moneyProperty);
  /// Whether the quest had the first status. One that has ended pays its prizes, so it does that once.
  bool MonarchQuestFinish(int id, MonarchQuestStatus from, MonarchQuestStatus to);
  /// Seconds left; 0 when it doesn't run.
  int GetMonarchQuestTime(int id);
  /// 0 when none runs.
  int GetCurrentRunMonarchQuest() const;
  /// Whether the lord's level opens more quests than the server has told of.
  bool IsNeedRefreshMonarchQuest() const;

  /// Credits a prize.
  void SendPrize(int id, int count);

 private:
  eng::Dictionary* textsOf(const char* kind, int id) const;
  bool isMet(const Target& target) const;
  void sendPrizes(const std::vector<Prize>& prizes);
  void UpdateMonarchTimeList();

  eng::Ref<eng::Dictionary> texts_;
  std::vector<PlayerEventQuest> events_;
  std::vector<PlayerQuest> quests_;
  std::vector<PlayerMonarchQuest> monarch_;
  int untilNextQuestion_ = 0;  ///< seconds before it asks again for new monarch quests
};
