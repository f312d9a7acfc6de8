/*
 * Opens the window that helps when an action is blocked by a full queue, too few resources or too
 * few diamonds. A full queue leads to a speed-up if the extension's timer exists, and otherwise to
 * a question whether to buy the extension. Gold and magicka go straight to the quick shop, while
 * diamonds ask first.
 */
#include "GameLayer/LayerModule/DetailsLayer/CityOffers.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/Rules/ItemIds.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/BuildingDataModule/PropertyTimerData.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/LayerModule/DetailsLayer/CommonSpeedUpLayer.h"
#include "GameLayer/LayerModule/ShopLayer/FastShop.h"
#include "GameLayer/LayerModule/ShopLayer/ShopLayer.h"
#include "LocalizedString.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"

using namespace eng;

/// The building whose work ends first; 0 when none is worked on.
static int soonestBuilding() {
  const TimeStruct* soonest = nullptr;
  // Other kinds of work in the list are skipped; of two that end together, the first found stays.
  for (const TimeStruct& work : playerData<PlayerSceneData>()->getMapTimeList())
    if (work.type == TimeBuilding && (!soonest || work.seconds < soonest->seconds)) soonest = &work;
  return soonest ? soonest->serial : 0;
}

void OfferBuildPlace() {
  log("建筑个数达到上限");
  const int building = soonestBuilding();
  if (building && playerData<PropertyTimerData>()->GetTimerStruct(Item::QueueExtension)) {
    CommonSpeedUpLayer::createWithBuilding(building, true)->open();
    return;
  }
  // The callback is bound to the running scene, as this free function has no window of its own to
  // bind it to.
  CustomAlertLayer::GetsharedInstance()->AlertShow(
      LocalizedString("建筑队列已满，是否使用道具扩充", "CityBuildNetModule提示"), kAlertAsks,
      call(Director::shared()->getRunningScene(), [] { OpenQuickShop({Item::QueueExtension}); }));
}

void OfferResource(int property) {
  // Every property other than gold opens the magicka goods.
  OpenQuickShop(property == Property::Gold ? Item::kGold : Item::kMagicka);
}

void OfferDiamonds() {
  CustomAlertLayer::GetsharedInstance()->AlertShow(
      LocalizedString("钻石不足，是否充值？"), kAlertAsks,
      call(Director::shared()->getRunningScene(), [] { ShopLayer::openDiamonds(); }));
}

void OpenQuickShop(const std::vector<int>& goods) {
  FastShop::createWithGoodIDVec(goods)->open();
}
