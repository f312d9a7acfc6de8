#pragma once

#include <ctime>
#include <vector>

#include "GameClass/DefineModule/BaseManager.h"

struct Award_Struct {
  int id = 0, count = 0;
  bool operator==(const Award_Struct&) const = default;
};

/// What the player has claimed of the gifts for lord levels and for recharged diamonds, and his daily draw.
class AwardData : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::Award;
  AwardData() : BaseManager(kModuleID) {}

  void updateModule(float dt) override;

  /// How many gifts he can claim now.
  int getAwardNum() const { return getCanGetLevelAwardNum() + getCanGetRechargeAwardNum(); }
  /// Only the next one of the levels can be claimed: 0 or 1.
  int getCanGetLevelAwardNum() const;
  int getCanGetRechargeAwardNum() const;

  /// The one after the highest that he has claimed.
  int getNextLevelReward() const;
  bool isRechargeRewardReached(int index) const;
  bool isRechargeRewardClaimed(int index) const;
  void setGetedRewards(std::vector<int> levels, std::vector<int> recharges, int rechargeMoney);
  void addGetedLevelRewardIndex(int index) { levels_.push_back(index); }
  void addGetedRechargeRewardIndex(int index) { recharges_.push_back(index); }

  const std::vector<Award_Struct>& getEverydayAwardList() const { return prizes_; }
  void setEverydayAwardList(std::vector<Award_Struct> prizes) { prizes_ = std::move(prizes); }
  /// The prize of the last draw; nothing after a refused one.
  Award_Struct getTodayAward() const { return won_; }
  void setTodayAward(Award_Struct won) { won_ = won; }

  /// What the server answers is of this moment's day.
  void askedForDay();
  /// As the server told them.
  void setLogindays(int days, int drawn);
  /// The server has refused more for today.
  void setNoDrawsLeft();
  int getLogindays() const { return days_; }
  int getLeftTimes() const;
  bool ishavelefttimes() const { return getLeftTimes() > 0; }
  /// Whether the days and draws are those of a day that has passed.
  bool isOutdated() const;

 private:
  std::vector<int> levels_, recharges_;  // claimed, from 1
  int rechargeMoney_ = 0;
  std::vector<Award_Struct> prizes_;
  Award_Struct won_;
  int days_ = 0, drawn_ = 0;
  time_t dayEnds_ = 0, askedForDay_ = 0;
};
