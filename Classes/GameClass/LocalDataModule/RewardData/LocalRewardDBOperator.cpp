/*
 * Reads the level and recharge tables into LocalRewardData. Both have the same layout: the step in
 * column 0, what it requires in column 1 and its rewards in column 2, which is why one helper
 * serves both.
 */
#include "GameClass/LocalDataModule/RewardData/LocalRewardDBOperator.h"

#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/RewardData/LocalRewardData.h"

namespace {

std::map<int, int> rewards(const TableRow& row) {
  std::map<int, int> rewards;
  addPairs(SplitString(row.text(2), ','), rewards);
  return rewards;
}

}  // namespace

void LocalRewardDBOperator::InitModule() {
  // Both readers write through `data_`, so it is set before them.
  data_ = localData<LocalRewardData>();
  InitLevelRewardList();
  InitRechargeRewardList();
}

void LocalRewardDBOperator::InitLevelRewardList() {
  readTable({"L_LevelAward", 1}, [this](const TableRow& row) {
    data_->addLevelReward(row.number(0), row.number(1), rewards(row));
  });
}

void LocalRewardDBOperator::InitRechargeRewardList() {
  readTable({"L_RechargeAward", 1}, [this](const TableRow& row) {
    data_->addRechargeReward(row.number(0), row.number(1), rewards(row));
  });
}
