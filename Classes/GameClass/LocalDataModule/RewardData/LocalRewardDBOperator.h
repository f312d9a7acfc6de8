#pragma once

class LocalRewardData;

/// Reads the two tables of rewards.
class LocalRewardDBOperator {
 public:
  void InitModule();

 private:
  void InitLevelRewardList();
  void InitRechargeRewardList();

  LocalRewardData* data_ = nullptr;
};
