#include "GameLayer/LayerModule/TechnicLayer/TechnicSoldierCell.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/TechnicData/LocalTechnicData.h"
#include "GameClass/Rules/CityRules.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/SceneFile.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/DetailsLayer/MakeSoldiersDetailsLayer.h"
#include "GameLayer/LayerModule/TechnicLayer/TechnicSpeedUp.h"

using namespace eng;

namespace {
// The file's nodes
enum { kButton = 1, kName, kPicture, kCost, kTime, kCostIcon, kTimeIcon, kLevel, kArrow, kNext, kNextPlate };

int costOf(const PrimaryKey& research) {
  return localData<LocalTechnicData>()->GetGraduateSingleProperty(research, Property::Magicka);
}
bool isAffordable(const PrimaryKey& research) {
  return playerData<PlayerSceneData>()->GetModuleProperty(Property::Magicka) >= costOf(research);
}

}  // namespace

TechnicSoldierCell* TechnicSoldierCell::createWithSoldier(int soldier) {
  auto* cell = readScene<TechnicSoldierCell>("TechnicSoldierCell");
  cell->soldier_ = soldier;
  const auto read = [soldier] {
    const int level = playerData<MilitaryAffairsManager>()->GetCurArmClassLevel(soldier);
    const PrimaryKey next{soldier, ArmyRules::kSoldierResearch, level + 1};
    const auto* city = playerData<PlayerSceneData>();
    return std::tuple(level, isAffordable(next),
                      CityRules::researchSeconds(city->GetModuleDoubleProList(), next));
  };
  follow(cell, read, &TechnicSoldierCell::refreshLayer);
  return cell;
}

const SceneBinding<TechnicSoldierCell>& TechnicSoldierCell::sceneBinding() {
  static const SceneBinding<TechnicSoldierCell> binding = {clicks({{kButton, &TechnicSoldierCell::open}})};
  return binding;
}

void TechnicSoldierCell::refreshLayer() {
  const int level = playerData<MilitaryAffairsManager>()->GetCurArmClassLevel(soldier_);
  getChildByTag<BitmapLabel>(kName)->setString(GetGoodsName(soldier_));
  getChildByTag<Sprite>(kPicture)->setDisplayFrame(GetSoldierFrame(soldier_));
  auto* levelLabel = getChildByTag<BitmapLabel>(kLevel);
  levelLabel->setString(std::to_string(level));
  if (level >= ArmyRules::kHighestLevel) {
    levelLabel->setString("Max");
    levelLabel->setScale(0.7f);
    for (const int tag : {kCost, kTime, kCostIcon, kTimeIcon, kArrow, kNext, kNextPlate})
      getChildByTag(tag)->setVisible(false);
    return;
  }
  const auto* city = playerData<PlayerSceneData>();
  const PrimaryKey next{soldier_, ArmyRules::kSoldierResearch, level + 1};
  auto* cost = getChildByTag<BitmapLabel>(kCost);
  cost->setString(std::to_string(costOf(next)));
  cost->setColor(isAffordable(next) ? colors::white : colors::red);
  getChildByTag<Label>(kTime)->setString(
      converSecondsToString(CityRules::researchSeconds(city->GetModuleDoubleProList(), next)));
  getChildByTag<BitmapLabel>(kNext)->setString(std::to_string(level + 1));
}

void TechnicSoldierCell::open() {
  const TimeStruct* research = playerData<PlayerSceneData>()->GetBuildTimeByTag(TimeTechnic);
  if (research && research->seconds > 0) {
    TechnicSpeedUp::createForResearch(true)->open();
  } else {
    MakeSoldiersDetailsLayer::createWithSoldier(soldier_, true)->open();
  }
}
