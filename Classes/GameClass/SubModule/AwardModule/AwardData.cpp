#include "GameClass/SubModule/AwardModule/AwardData.h"

#include <algorithm>

#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/RewardData/LocalRewardData.h"
#include "GameClass/Rules/AwardRules.h"
#include "GameClass/Rules/Days.h"
#include "GameClass/SubModule/AwardModule/AwardNet.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"

static time_t remoteTime() {
  return CGamePlayer::SharedIntance()->GetRemoteTime().time();
}

/// A new day brings new draws: more to those who were there the day before.
void AwardData::updateModule(float) {
  constexpr int kSecondsForAnswer = 30;  // the question or its answer may be lost
  if (!isOutdated() || remoteTime() < askedForDay_ + kSecondsForAnswer) return;
  netModule<AwardNet>()->CTS_RequestNewDay();
}

void AwardData::askedForDay() {
  askedForDay_ = remoteTime();
}

int AwardData::getNextLevelReward() const {
  return 1 + std::ranges::max(levels_.empty() ? std::vector{0} : levels_);
}

int AwardData::getCanGetLevelAwardNum() const {
  const int needed = localData<LocalRewardData>()->getNeedLevelByIndex(getNextLevelReward());
  return needed != 0 && lordValue(Property::LordLevel) >= needed;
}

int AwardData::getCanGetRechargeAwardNum() const {
  return int(
      std::ranges::count_if(localData<LocalRewardData>()->getRechargeAwardList(), [this](const auto& it) {
        return isRechargeRewardReached(it.first) && !isRechargeRewardClaimed(it.first);
      }));
}

bool AwardData::isRechargeRewardReached(int index) const {
  return rechargeMoney_ >= localData<LocalRewardData>()->getNeedDiamondByIndex(index);
}

bool AwardData::isRechargeRewardClaimed(int index) const {
  return std::ranges::count(recharges_, index) > 0;
}

void AwardData::setGetedRewards(std::vector<int> levels, std::vector<int> recharges, int rechargeMoney) {
  levels_ = std::move(levels);
  recharges_ = std::move(recharges);
  rechargeMoney_ = rechargeMoney;
}

void AwardData::setLogindays(int days, int drawn) {
  days_ = days;
  drawn_ = drawn;
  dayEnds_ = nextDay(askedForDay_);  // the answer may come behind midnight
}

void AwardData::setNoDrawsLeft() {
  setLogindays(days_, days_);
}

int AwardData::getLeftTimes() const {
  return AwardRules::drawsLeft(days_, drawn_);
}

bool AwardData::isOutdated() const {
  constexpr int kSure = 2;  // the server's clock may be a little behind
  return dayEnds_ != 0 && remoteTime() >= dayEnds_ + kSure;
}
