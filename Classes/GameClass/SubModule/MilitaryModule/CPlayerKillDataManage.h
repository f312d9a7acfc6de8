#pragma once

#include <vector>

#include "GameClass/DefineModule/BaseManager.h"
#include "GameClass/Rules/BattleReport.h"

/// A player in the arena.
struct PlayerKillInfo {
  int playerID = 0;
  int shortValue = 0;  // the server's own
  int firstCount = 0;  ///< fights with result 0
  int secondCount = 0;
  int byteValue = 0;  // the server's own
};

/// A step of a fight.
struct PKBattleRecord {
  int position = 0;
  int first = 0, second = 0, third = 0;
};

struct PKBattleResult {
  int result = 0;
  int target = 0;  ///< whom the player has fought
  int honours = 0, experience = 0;
  std::vector<PKBattleRecord> records;
  std::vector<PrizeGoodStruct> prizes;  ///< also those of the fights before
};

/// The arena: the player himself, his opponents, and his last fight.
class CPlayerKillDataManage : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::PlayerKill;
  CPlayerKillDataManage() : BaseManager(kModuleID) {}

  /// The last fight stays.
  void clearData() override { ClearPKList(); }

  // The player's own entry is the first.

  void ClearPKList() { entries_.clear(); }
  void addPKListByInfo(const PlayerKillInfo& entry) { entries_.push_back(entry); }
  int getPKListSize() const { return int(entries_.size()); }
  /// The opponents.
  std::vector<PlayerKillInfo> getPKList() const;
  /// Null before the list has come.
  PlayerKillInfo* getLordPKInfo() { return entries_.empty() ? nullptr : &entries_.front(); }
  PlayerKillInfo* getPKInfo(int player);
  bool deletePKInfo(int player);
  /// Who has no public record yet.
  std::vector<int> GetPKNotInitPlayerInfoList() const;

  PKBattleResult& getBattleResult() { return result_; }

  // The pause after a fight, which only `Update` shortens.

  void startPKCD() { coolDown_ = 90; }
  bool isPKCDing() const { return coolDown_ != 0; }
  int getPKCD() const { return coolDown_; }
  int getTimeCount() const { return timeCount_; }
  void resetTimeCount() { timeCount_ = 1; }
  /// A second has passed.
  void Update();

 private:
  std::vector<PlayerKillInfo> entries_;
  PKBattleResult result_;
  int timeCount_ = 0, coolDown_ = 0;
};
