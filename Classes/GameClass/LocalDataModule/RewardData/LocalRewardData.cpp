/*
 * Answers what a reward step requires and what it gives. Level and recharge steps lie in two maps
 * of the same shape, so the public getters only choose the map and leave the work to two shared
 * helpers.
 */
#include "GameClass/LocalDataModule/RewardData/LocalRewardData.h"

namespace {

int requirement(const std::map<int, RewardStep>& steps, int index) {
  const RewardStep* step = find(steps, index);
  // 0 therefore stands both for a missing step and for one that requires nothing.
  return step ? step->requirement : 0;
}

void copyRewards(const std::map<int, RewardStep>& steps, int index, std::map<int, int>& rewards) {
  // Replaces the caller's map rather than adding to it, so rewards of several steps can't be
  // gathered in one map.
  if (const RewardStep* step = find(steps, index)) rewards = step->rewards;
}

}  // namespace

int LocalRewardData::getNeedLevelByIndex(int index) const {
  return requirement(level_, index);
}

int LocalRewardData::getNeedDiamondByIndex(int index) const {
  return requirement(recharge_, index);
}

void LocalRewardData::getLevelRewardByIndex(int index, std::map<int, int>& rewards) const {
  copyRewards(level_, index, rewards);
}

void LocalRewardData::getRechargeRewardByIndex(int index, std::map<int, int>& rewards) const {
  copyRewards(recharge_, index, rewards);
}

bool LocalRewardData::addLevelReward(int index, int requirement, std::map<int, int> rewards) {
  return level_.try_emplace(index, RewardStep{requirement, std::move(rewards)}).second;
}

bool LocalRewardData::addRechargeReward(int index, int requirement, std::map<int, int> rewards) {
  return recharge_.try_emplace(index, RewardStep{requirement, std::move(rewards)}).second;
}
