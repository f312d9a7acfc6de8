#include "GameClass/SubModule/CampaignModule/CampaignControl.h"

#include "GameClass/DefineModule/ToPlayer.h"
#include "GameConfig.h"
#include "GameFunction.h"
#include "LocalizedString.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/net/Http.h"

using namespace eng;

void CampaignControl::RequestCampaignList(Callback<> done) {
  const auto finish = [this, done = std::move(done)](const HttpReply& reply) {
    if (!reply.succeeded) return AlertTell(LocalizedString("获取公告失败", "失败提示"));
    RequestCampaignListSuccess(reply.body);
    done();
  };
  httpGet(GameConfig::shared().url("vrelphp/GetAnnouncement.php", WEB_HOSTNAME), call(this, finish));
}

void CampaignControl::RequestCampaignListSuccess(const std::string& body) {
  if (body.find("Found") != std::string::npos) return;  // an error page
  const auto campaigns = Json::parse(body);
  if (!campaigns) return;
  for (const Json& it : *campaigns) {
    if (it.isObject()) {
      campaigns_[it.name()] = {it["t"].text(), it["c"].text(), it["s"].text(), it["e"].text()};
    } else {
      log("campaign list format error");
    }
  }
}
