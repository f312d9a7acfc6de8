#pragma once

#include "GameClass/Rules/ArmyRules.h"
#include "GameDate.h"

enum BattleType { BattleMonster = 0, BattlePlunder = 1, BattleDestroy = 2, BattleSupport = 3 };

enum BattleState {
  BattleGoing = 0,
  BattleFighting = 1,  ///< until the server tells how it ended
  BattleReturning = 2,
  BattleHome = 3,
  BattleStationed = 4,  ///< at an ally
};

struct PlayerArmyInfo {
  ArmyRules::ByClass levels{}, counts{};
};

/// An army on the move. The other side is a monster or player: whom it attacks or supports, or whose it is.
class BattleInfo {
 public:
  static constexpr int kStationed = 24 * 3600;

  BattleInfo(int type, int other, int seconds, GameDate begin, int state);

  int GetAttackType() const { return type_; }
  int GetBattleState() const { return state_; }
  int GetAttackPlayID() const { return other_; }
  const PlayerArmyInfo& GetArmyInfo() const { return army_; }
  void SetArmy(const PlayerArmyInfo& army) { army_ = army; }

  /// When the present leg began.
  const GameDate& GetDateBeginTime() const { return begin_; }
  std::string GetBeginTime() const { return begin_.text(); }
  /// How long it is in all, and what is left of it.
  int GetLeftTime() const { return left_; }
  int GetChangedLeftTime() const;
  /// Whether the server means this march.
  bool CheckBattle(int other, const GameDate& begin) const { return other_ == other && begin_ == begin; }

  void SetBeginTime(int state, const GameDate& begin);
  void SetBattleState(int state) { SetBeginTime(state, begin_); }
  /// One way, for support.
  void SetDistanceTime(int seconds) { distance_ = seconds; }
  void ResetLeftTime() { left_ = distance_; }
  /// The way back takes as long as the way so far.
  void SetRecallLeftTime();
  /// Support comes home now, from wherever it is.
  void TurnBack();
  /// Once a second: a leg that is over leads to the next.
  void Update();

 private:
  int elapsed() const;

  int type_, other_, left_;
  int state_ = BattleGoing, distance_ = 0;
  GameDate begin_;
  PlayerArmyInfo army_;
};
