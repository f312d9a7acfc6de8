#include "GameLayer/LayerModule/CampaignLayer/CampaignLayer.h"

#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/CampaignLayer/CampaignDetailLayer.h"
#include "LocalizedString.h"

using namespace eng;

static const Rect kPage{12, 20, 410, 265};

bool CampaignLayer::init() {
  if (!PagedLayer::init({.view = kPage})) return false;
  Sprite* background = Sprite::createWithFile("Campaignback.png");
  background->setPosition(218.4f, 152);
  addChild(background, -1);
  addPageLabel({218, 45}, 12);
  parts::text(this, LocalizedString("服务器时间:", "标题"), {190, 245}, 12, parts::kRight);
  auto* clock = parts::text(this, "", {195, 245}, 12, parts::kLeft);
  follow(clock, [clock] { clock->setString(CGamePlayer::SharedIntance()->GetRemoteTime().text()); });

  const auto read = [] { return controlModule<CampaignControl>()->getCampaignList(); };
  if (read().empty()) controlModule<CampaignControl>()->RequestCampaignList();
  follow(this, read, &CampaignLayer::showCampaigns);
  return true;
}

void CampaignLayer::showCampaigns(const CampaignControl::Campaigns& campaigns) {
  campaigns_.clear();
  for (const auto& [name, campaign] : campaigns) campaigns_.push_back(campaign);
  reload(int(campaigns_.size()));
}

Node* CampaignLayer::makeCell(int index) {
  const Campaign& campaign = campaigns_[size_t(index)];
  Node* page = Node::create();
  page->setContentSize(kPage.size());
  auto* title = parts::text(page, campaign.title, {205, 198}, 25);
  title->setColor({255, 255, 60});
  title->setOutline(1.5f, {110, 60, 20});
  const std::string time = campaign.isUnlimited() ? LocalizedString("活动时间:长期有效", "长期有效")
                                                  : "活动时间:" + campaign.start + " ~ " + campaign.end;
  parts::text(page, time, {25, 165}, 12, parts::kLeft);
  parts::text(page, LocalizedString("活动内容:", "提示"), {25, 150}, 12, parts::kLeft);
  addScrolledText(page, campaign.content, {80, 37, 300, 121}, 12);
  return page;
}
