#include "GameLayer/LayerModule/DetailsLayer/CityOffers.h"

#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/LocalizedString.h"

static void tell(const char* text) {
  CustomAlertLayer::GetsharedInstance()->AlertShow(LocalizedString(text, ""), kAlertTells);
}

void OfferBuildPlace() {
  tell("建筑队列已满");
}

void OfferResource(int) {
  tell("资源不足");
}

void OpenQuickShop(const std::vector<int>&) {
  tell("道具不足");
}
