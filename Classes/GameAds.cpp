#include "GameAds.h"

#include "GameConfig.h"
#include "GameFunction.h"
#include "JavaBridge.h"
#include "MarketAPI.h"

void GameAds::InitModule() {
  const int store = MarketAPI::GetSharedInstance()->getMarketType();
  eng::httpGet(GameConfig::shared().url("vrelphp/show.php?gameVersionType=" + std::to_string(store)),
               eng::call(this, &GameAds::requestDidFinish));
}

void GameAds::requestDidFinish(const eng::HttpReply& reply) {
  const std::vector<std::string> values = SplitString(reply.body, '_');
  if (!reply.ok() || values.empty()) return;
  type_ = StringToInteger(values[0]);
  freeGold_ = values.size() > 1 && StringToInteger(values[1]) != 0;
  InitAds();
}

void GameAds::InitAds() {
  if (type_ == kOfferWall) initTapjoyJNI();
  if (type_ == kBanner) openAdMobJNI();
}

void GameAds::showFreeGoldView() {
  if (type_ == kOfferWall && freeGold_) showTapjoyJNI();
}

void GameAds::showAds() {
  showAdsJNI();
}

void GameAds::hideAds() {
  hideAdsJNI();
}
