#include "GameLayer/LayerModule/CampaignLayer/WelFareLayer.h"

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/RewardData/LocalRewardData.h"
#include "GameClass/SubModule/AwardModule/AwardData.h"
#include "GameClass/SubModule/AwardModule/AwardNet.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "LocalizedString.h"

using namespace eng;

static std::pair<int, GiftRow::State> readLevelReward() {
  const auto* awards = playerData<AwardData>();
  return {awards->getNextLevelReward(),
          awards->getCanGetLevelAwardNum() ? GiftRow::Claimable : GiftRow::NotReached};
}

static std::vector<GiftRow::State> readRechargeRewards() {
  const auto* awards = playerData<AwardData>();
  std::vector<GiftRow::State> states;
  for (const auto& [index, step] : localData<LocalRewardData>()->getRechargeAwardList())
    states.push_back(awards->isRechargeRewardClaimed(index)   ? GiftRow::Claimed
                     : awards->isRechargeRewardReached(index) ? GiftRow::Claimable
                                                              : GiftRow::NotReached);
  return states;
}

bool WelFareLayer::init() {
  if (!Layer::init()) return false;
  netModule<AwardNet>()->CTS_RequestAwardInfo();
  parts::sprite(this, "dividing_line.png", {217, 197})->setScaleX(0.96f);
  recharges_ = ScrollView::create(Size{GiftRow::kSize.width, 167});
  recharges_->setPosition(12, 26);
  addChild(recharges_);
  follow(this, readLevelReward, &WelFareLayer::showLevelReward);
  follow(this, readRechargeRewards, &WelFareLayer::showRechargeRewards);
  return true;
}

void WelFareLayer::showLevelReward(const std::pair<int, GiftRow::State>& next) {
  const int index = next.first, needed = localData<LocalRewardData>()->getNeedLevelByIndex(index);
  std::map<int, int> prizes;
  localData<LocalRewardData>()->getLevelRewardByIndex(index, prizes);
  GiftRow* row = GiftRow::create(needed ? LocalizedFormat("君主等级达到%d级即可领取", "", {needed})
                                        : LocalizedString("暂时没有可以领取的等级奖励"),
                                 prizes);
  row->setPosition(12, 200);
  if (level_) level_->removeFromParent();
  addChild(level_ = row);
  if (needed == 0) return;
  const auto claim = [index] {
    GuideRegister::sharedInstance()->startStep(GuideStep::Farewell);
    GuideRegister::sharedInstance()->checkStartStep();
    netModule<AwardNet>()->CTS_GainLevelReward(index);
  };
  GuideRegister::sharedInstance()->offer(GuideStep::ClaimAward,
                                         row->addClaimButton(next.second, call(row, claim)));
}

void WelFareLayer::showRechargeRewards(const States& states) {
  std::vector<Node*> rows;
  for (const auto& [index, step] : localData<LocalRewardData>()->getRechargeAwardList()) {
    GiftRow* row =
        GiftRow::create(rows.empty() ? LocalizedString("首次充值即可领取")
                                     : LocalizedFormat("充值达到%d钻石即可领取", "", {step.requirement}),
                        step.rewards);
    row->addClaimButton(states[rows.size()],
                        call(row, [index = index] { netModule<AwardNet>()->CTS_GainRechargeReward(index); }));
    rows.push_back(row);
  }
  SetListCells(recharges_, rows);
}
