#include "GameLayer/LayerModule/CampaignLayer/CampaignAndWelfareLayer.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/AwardModule/AwardData.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/NumberBadge.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/CampaignLayer/CampaignLayer.h"
#include "GameLayer/LayerModule/CampaignLayer/EverydayAwardLayer.h"
#include "GameLayer/LayerModule/CampaignLayer/WelFareLayer.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "GameLayer/LayerModule/MainCityLayer/MainCityLayer.h"
#include "GameLayer/LayerModule/ShopLayer/ShopLayer.h"
#include "LocalizedString.h"
#include "engine/scene/Director.h"

using namespace eng;

void CampaignAndWelfareLayer::open() {
  create()->WindowLayer::open(10, kTag);
}

void CampaignAndWelfareLayer::openByItself() {
  if (!MainCityLayer::current() || GuideRegister::sharedInstance()->isLeading()) return;
  if (!Director::shared()->getRunningScene()->getChildByTag(kTag)) open();
}

bool CampaignAndWelfareLayer::init() {
  if (!WindowLayer::init("")) return false;
  const char* titles[] = {LocalizedString("活动", "按钮标题"), LocalizedString("福利", "按钮标题"),
                          LocalizedString("充值", "按钮标题"), LocalizedString("抽奖", "按钮标题")};
  for (const Button button : {Events, Welfare, Recharge, Draw})
    buttons_[button] = parts::button(getMenu(), "btn_green", {40 + 60 * float(button), 305},
                                     call(this, [this, button] { btnClick(button); }), titles[button]);
  follow(this, &CampaignAndWelfareLayer::refreshButtons);
  switchToLayerByBtnTag(Events);
  GuideRegister::sharedInstance()->offer(GuideStep::OpenWelfare, buttons_[Welfare]);
  return true;
}

void CampaignAndWelfareLayer::refreshButtons() {
  const auto* awards = playerData<AwardData>();
  buttons_[Draw]->setVisible(awards->ishavelefttimes());
  ShowBadge(buttons_[Welfare], {52, 20}, awards->getAwardNum());
}

void CampaignAndWelfareLayer::btnClick(Button button) {
  playWAV("Sound/btn_click.wav");
  if (button == current_) return;
  clearTips();
  if (button == Events || button == Welfare) return switchToLayerByBtnTag(button);
  removeFromParent();
  button == Draw ? EverydayAwardLayer::open() : ShopLayer::openDiamonds();
}

void CampaignAndWelfareLayer::switchToLayerByBtnTag(Button button) {
  current_ = button;
  if (page_) page_->removeFromParent();
  page_ = button == Events ? static_cast<Node*>(CampaignLayer::create()) : WelFareLayer::create();
  addChild(page_, 1);
}

void CampaignAndWelfareLayer::close() {
  clearTips();
  WindowLayer::close();
}
