#pragma once

#include "GameLayer/LayerModule/CampaignLayer/GiftRow.h"
#include "engine/scene/Layer.h"
#include "engine/ui/ScrollView.h"

/// The gifts: the next one for the lord's level, and all for recharged diamonds.
class WelFareLayer : public eng::Layer {
 public:
  ENG_CREATE(WelFareLayer)
  bool init() override;

 private:
  using States = std::vector<GiftRow::State>;
  void showLevelReward(const std::pair<int, GiftRow::State>& next);
  void showRechargeRewards(const States& states);

  eng::Ref<eng::Node> level_;
  eng::Ref<eng::ScrollView> recharges_;
};
