#pragma once

#include "GameClass/SubModule/CampaignModule/CampaignControl.h"
#include "GameLayer/GeneralLayer/PagedLayer.h"

/// The announcements, one a page, and the server's clock.
class CampaignLayer : public PagedLayer {
 public:
  ENG_CREATE(CampaignLayer)
  bool init() override;

 private:
  void showCampaigns(const CampaignControl::Campaigns& campaigns);
  eng::Node* makeCell(int index) override;

  std::vector<Campaign> campaigns_;
};
