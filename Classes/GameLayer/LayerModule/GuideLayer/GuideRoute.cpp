#include "GameLayer/LayerModule/GuideLayer/GuideRoute.h"

#include <algorithm>
#include <optional>

#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/GoodsData/LocalGoodsData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/TechnicData/LocalTechnicData.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/MilitaryModule/BattleDataManage.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameClass/SubModule/QuestModule/QuestManager.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameFunction.h"
#include "GameLayer/LayerModule/DetailsLayer/BuildingView.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "GameLayer/LayerModule/MainCityLayer/MainCityLayer.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"

namespace {

/// Null once the player has done it.
using Place = std::optional<GuidePlace>;

bool canSpeedUp(const TimeStruct& work) {
  return work.seconds > 0 && GetSpeedUpTimeToMoney(0, work.seconds) <= cityValue(Property::Diamonds);
}

const BuildStruct* building(int type) {
  for (const auto& [serial, building] : playerData<PlayerSceneData>()->GetCityBuildsInfo(0))
    if (building.type == type) return &building;
  return nullptr;
}

void offerMainButtons() {
  MainCityLayer::current()->addGuideNodes();
}

void openMenu(const BuildStruct* building) {
  const PopMenuManager* menu = PopMenuManager::getInstance();
  if (building && menu && !menu->isOpenFor(building->serial)) ReopenBuildingMenu(building->serial);
}

/// What keeps the builders from the building: the work at itself, or at another one that fills the queue.
const TimeStruct* workBefore(int type) {
  auto* city = playerData<PlayerSceneData>();
  const BuildStruct* site = building(type);
  if (site) return city->GetBuildTimeByTag(TimeBuilding, 0, site->serial);
  if (city->HasQueueRoom()) return nullptr;
  const auto& works = city->getMapTimeList();
  const auto work = std::ranges::find(works, TimeBuilding, &TimeStruct::type);
  return work == works.end() ? nullptr : &*work;
}

/// The steps: build button, card, place, speed up, finish at once.
template <int type>
Place build(int first, int) {
  const ObliqueMap* map = ObliqueMap::current();
  const BuildStruct* site = building(type);
  if (site && site->level > 0) return {};
  if (const TimeStruct* work = workBefore(type)) {
    const auto openItsMenu = [] {
      if (const TimeStruct* work = workBefore(type))
        openMenu(playerData<PlayerSceneData>()->GetCityBuildInfo(0, work->serial));
    };
    return GuidePlace{first + 3, canSpeedUp(*work) ? +openItsMenu : nullptr};
  }
  if (map && map->getIsBuildingTempExist())
    return GuidePlace{first + 2, [] { ObliqueMap::current()->placement().addGuideNode(); }};
  return GuidePlace{first, GetBuildPrice({type, 1}).isAffordable() ? offerMainButtons : nullptr};
}

Place welcome(int first, int) {
  return GuidePlace{first, offerMainButtons};
}

Place claimQuest(int first, int step) {
  const bool mayClaim = playerData<QuestManager>()->IsHaveFinishQuest();
  if (step > first + 1 || (step > first && !mayClaim)) return {};
  return GuidePlace{first, offerMainButtons};
}

Place useGoods(int first, int step) {
  const std::vector<int> goods = playerData<StorageDataManage>()->GetGoodListFromClass(PropItem);
  // The bag opens with its first goods chosen.
  const bool usable =
      !goods.empty() && localData<LocalGoodsData>()->GetSingleValue(goods.front(), Property::Usable) != 0;
  if (step > first + 1 || !usable) return {};
  return GuidePlace{first, offerMainButtons};
}

Place research(int first, int) {
  constexpr int kSoldier = Property::FirstSoldier;
  if (playerData<MilitaryAffairsManager>()->GetCurArmClassLevel(kSoldier) > 0) return {};
  const TimeStruct* work = playerData<PlayerSceneData>()->GetBuildTimeByTag(TimeTechnic);
  const int price = localData<LocalTechnicData>()->GetGraduateSingleProperty(
      {kSoldier, ArmyRules::kSoldierResearch, 1}, Property::Magicka);
  const bool can = work ? canSpeedUp(*work) : cityValue(Property::Magicka) >= price;
  const auto openAcademy = [] { openMenu(building(BuildingType::Academy)); };
  return GuidePlace{first, can ? +openAcademy : nullptr};
}

bool isArmyOut() {
  return playerData<BattleDataManage>()->GetBattleCount() > 0;
}

Place train(int first, int step) {
  if (step >= GuideStep::SeeVictory || isArmyOut() ||
      playerData<MilitaryAffairsManager>()->GetArmsCountByType(ArmsAtHome) > 0)
    return {};
  const ArmyRules::Price price = ArmyRules::trainingPrice(Property::FirstSoldier, 1);
  const bool can =
      cityValue(Property::Recruits) >= price.recruits && cityValue(Property::Magicka) >= price.magicka;
  const auto openBarracks = [] { openMenu(building(BuildingType::Barracks)); };
  return GuidePlace{first, can ? +openBarracks : nullptr};
}

Place fight(int first, int step) {
  if (isArmyOut()) return GuidePlace{GuideStep::SeeVictory};  // the report comes by itself
  if (step >= GuideStep::SeeVictory) return {};
  const bool can = lordValue(Property::ActionPoints) >= 1;
  return GuidePlace{first, can ? offerMainButtons : nullptr};
}

Place claimAward(int first, int step) {
  if (step > first || !GuideRegister::isEnabled(MainCityLayer::current()->getChildByTag(0))) return {};
  return GuidePlace{first, offerMainButtons};
}

/// The parts of the tutorial by their first steps. What the later ones build on is looked at again.
constexpr struct {
  int first;
  Place (*find)(int first, int step);
  bool isLasting;
} kParts[] = {
    {GuideStep::Welcome, welcome, false},
    {GuideStep::BuildWarehouse, build<BuildingType::Warehouse>, true},
    {GuideStep::OpenQuests, claimQuest, false},
    {GuideStep::OpenBag, useGoods, false},
    {GuideStep::BuildGoldMine, build<BuildingType::GoldMine>, true},
    {GuideStep::BuildMagickaValve, build<BuildingType::MagickaValve>, true},
    {GuideStep::BuildAcademy, build<BuildingType::Academy>, true},
    {GuideStep::OpenAcademy, research, true},
    {GuideStep::BuildBarracks, build<BuildingType::Barracks>, true},
    {GuideStep::OpenBarracks, train, true},
    {GuideStep::OpenExpedition, fight, false},
    {GuideStep::OpenEvents, claimAward, false},
    {GuideStep::End, nullptr, false},
};

}  // namespace

GuidePlace placeInTutorial(int step) {
  for (size_t i = 0; i + 1 < std::size(kParts); ++i) {
    const auto& part = kParts[i];
    if (step >= kParts[i + 1].first && !part.isLasting) continue;
    if (const Place place = part.find(part.first, step)) return *place;
  }
  return {GuideStep::End};
}
