#pragma once

#include "GameClass/DefineModule/BaseManager.h"
#include "GameClass/LocalDataModule/LocalTable.h"

struct RewardStep {
  int requirement = 0;
  /// By property, goods or equipment id.
  std::map<int, int> rewards;
};

/// The rewards for lord levels and for recharged diamonds, step by step from 1.
class LocalRewardData : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::Award;
  LocalRewardData() : BaseManager(kModuleID) {}

  /// 0 when there is no such step.
  int getNeedLevelByIndex(int index) const;
  int getNeedDiamondByIndex(int index) const;
  /// Leaves `rewards` unchanged when there is no such step.
  void getLevelRewardByIndex(int index, std::map<int, int>& rewards) const;
  void getRechargeRewardByIndex(int index, std::map<int, int>& rewards) const;
  const std::map<int, RewardStep>& getRechargeAwardList() const { return recharge_; }

  // False, and the first one stays, when there is such a step.
  bool addLevelReward(int index, int requirement, std::map<int, int> rewards);
  bool addRechargeReward(int index, int requirement, std::map<int, int> rewards);

 private:
  std::map<int, RewardStep> level_;
  std::map<int, RewardStep> recharge_;
};
