#include "GameLayer/LayerModule/ShopLayer/RechargeCellLayer.h"

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameLayer/GeneralLayer/SceneFile.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/ShopLayer/ShopLayer.h"
#include "MarketAPI.h"

using namespace eng;

constexpr int kLastPayable = 6;

RechargeCellLayer* RechargeCellLayer::createWithOffer(const RechargeInfo& offer) {
  auto* cell = readScene<RechargeCellLayer>("RechargeCellLayer");
  cell->offer_ = offer;
  cell->showOffer();
  return cell;
}

const SceneBinding<RechargeCellLayer>& RechargeCellLayer::sceneBinding() {
  static const SceneBinding<RechargeCellLayer> binding = {
      member("m_rechargeBtn", &RechargeCellLayer::m_rechargeBtn),
      clicks({{1, &RechargeCellLayer::pay}}),
  };
  return binding;
}

static std::string formatted(const char* format, double value) {
  std::string text;
  formatText(format, {value}, text);
  return text;
}

void RechargeCellLayer::showOffer() {
  const std::string picture = "recharge_" + std::to_string(offer_.offerID) + ".png";
  if (SpriteFrameCache::shared()->find(picture)) parts::sprite(this, picture, {55, 55});

  const bool isSold = offer_.kind == RechargeInfo::Diamonds;
  const char* goods = isSold                                 ? "main_diamond.png"
                      : offer_.kind == RechargeInfo::Gold    ? "main_gold.png"
                      : offer_.kind == RechargeInfo::Magicka ? "main_magicka.png"
                                                             : nullptr;
  if (goods) parts::sprite(this, goods, {20, 95}, 0.8f);
  parts::text(this, formatted("%.0f", offer_.amount), {33, 95}, 12, parts::kLeft);
  if (isSold) {
    parts::text(this, formatted("￥%.2f", offer_.price), {55, 15});
  } else {
    parts::sprite(this, "main_diamond.png", {37, 15}, 0.8f);
    parts::text(this, formatted("%.0f", offer_.price), {50, 15}, 12, parts::kLeft);
  }

  const auto* offers = playerData<MoreMoneyDataManage>();
  if (!offers->IsDiscountRecharge(offer_.offerID)) return;
  const int percent = int(std::min(offers->GetRechargeDiscount(offer_.offerID) * 100, 9999.f));
  parts::text(this, (percent < 0 ? "" : "+") + std::to_string(percent) + "%", {102, 95}, 12, parts::kRight)
      ->setColor({200, 30, 0});
}

void RechargeCellLayer::pay() {
  if (offer_.kind == RechargeInfo::Diamonds && offer_.offerID <= kLastPayable)
    MarketAPI::GetSharedInstance()->rechargeMoney(offer_.offerID);
}
