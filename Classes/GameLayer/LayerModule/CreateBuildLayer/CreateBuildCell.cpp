/*
 * Fills one card for a building type, at the price, time and needs of its first level. The factory
 * sets the type and price first, because refreshLayer() and press() both work from them;
 * refreshLayer() can then run again whenever the player's data change. A tap passes a chain of
 * checks, and the first that fails either ends it or opens an offer. Only when all pass does the
 * map get a temporary building and the owner hear of it through placing_.
 */
#include "GameLayer/LayerModule/CreateBuildLayer/CreateBuildCell.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/BuildData/LocalBuildData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameLayer/GeneralLayer/SceneFile.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/DetailsLayer/BuildingView.h"
#include "GameLayer/LayerModule/DetailsLayer/CityOffers.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "LocalizedString.h"

using namespace eng;

CreateBuildCell* CreateBuildCell::createWithType(int type, Callback<> placing) {
  auto* card = readScene<CreateBuildCell>("CreateBuildCell");
  card->type_ = type;
  card->placing_ = std::move(placing);
  card->name_->setString(GetGoodsName(type));
  card->describe_->setString(GetGoodsDescribe(type));
  ShowBuildingPicture(card->picture_, type, 1, {132, 96});
  // The price is read once and kept; later refreshes only recolour its label.
  card->price_ = GetBuildPrice({type, 1});
  card->costLabel_->setString(std::to_string(card->price_.amount));
  card->currencyIcon_->setDisplayFrame(card->price_.money == Property::Magicka ? "item_magicka.png"
                                                                               : "item_gold.png");
  card->refreshLayer();
  return card;
}

const SceneBinding<CreateBuildCell>& CreateBuildCell::sceneBinding() {
  using This = CreateBuildCell;
  static const SceneBinding<This> binding = {
      member("front", &This::front_),           member("back", &This::back_),
      member("build", &This::build_),           member("picture", &This::picture_),
      member("currency", &This::currencyIcon_), member("name", &This::name_),
      member("count", &This::count_),           member("time", &This::time_),
      member("cost", &This::costLabel_),        member("needs", &This::needs_),
      member("describe", &This::describe_),     clicks({{11, &This::press}, {12, &This::turn}}),
  };
  return binding;
}

static int builtCount(int type) {
  return playerData<PlayerSceneData>()->GetBuildMaxLevelOrCount(type, MaxCount);
}

bool CreateBuildCell::isComplete() const {
  // Reaching the limit counts as complete, so a type whose limit is 0 is complete with none built.
  return builtCount(type_) >= localData<LocalBuildData>()->GetBuildLimitProperty(type_, Property::BuildLimit);
}

void CreateBuildCell::refreshLayer() {
  auto* city = playerData<PlayerSceneData>();
  const int limit = localData<LocalBuildData>()->GetBuildLimitProperty(type_, Property::BuildLimit);
  count_->setString(LocalizedString("已建:", "CreateBuildCell-已建标签") + std::to_string(builtCount(type_)) +
                    "/" + std::to_string(limit));
  count_->setColor(isComplete() ? colors::red : colors::white);
  // At the limit the price stays white even when the player is short of money, since he can't
  // build another anyway.
  costLabel_->setColor(!price_.isAffordable() && !isComplete() ? colors::red : colors::white);
  time_->setString(converSecondsToString(GetBuildSeconds({type_, 1})));

  PlayerSceneData::Unmet unmet;
  const bool allowed = city->BuildLevelEnable({type_, 1}, unmet);
  needs_->setString(GetNeedsText(unmet));
  picture_->setColor(allowed ? colors::white : Color{110, 110, 110});
  // A turned card stays enabled even if its needs are unmet, because press() then only turns it
  // back.
  build_->setEnabled(allowed || isTurned());
}

void CreateBuildCell::press() {
  // The order decides which offer the player sees: with too little money and a full queue, he is
  // offered the resource first.
  if (isTurned()) return turn();
  if (isComplete()) return;
  const auto* city = playerData<PlayerSceneData>();
  if (!price_.isAffordable()) return OfferResource(price_.money);
  ObliqueMap* map = ObliqueMap::current();
  if (!map) return;
  if (!city->HasQueueRoom()) return OfferBuildPlace();
  map->createTempBuilding(type_, 0);
  // Stays last: the owner's callback removes the window that holds this card, so no member should
  // be used after it.
  placing_();
}
