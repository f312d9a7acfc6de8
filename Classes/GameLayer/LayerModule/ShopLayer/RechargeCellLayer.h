#pragma once

#include "GameClass/SubModule/MoreMoneyModule/MoreMoneyDataManage.h"
#include "engine/scene/Layer.h"
#include "engine/scenefile/SceneReader.h"

/// What the store sells for money. A tap opens its payment.
class RechargeCellLayer : public eng::Node, public eng::SceneFileRoot<RechargeCellLayer> {
 public:
  static RechargeCellLayer* createWithOffer(const RechargeInfo& offer);

  ENG_CREATE(RechargeCellLayer)
  static const eng::SceneBinding<RechargeCellLayer>& sceneBinding();

 private:
  void showOffer();
  void pay();

  RechargeInfo offer_;
  eng::Ref<eng::ControlButton> m_rechargeBtn;
};
