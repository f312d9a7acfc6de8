#include "GameLayer/LayerModule/TechnicLayer/TechnicSoldierCell.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/TechnicData/LocalTechnicData.h"
#include "GameClass/Rules/CityRules.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameLayer/GeneralLayer/SceneFile.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/DetailsLayer/MakeSoldiersDetailsLayer.h"
#include "GameLayer/LayerModule/TechnicLayer/TechnicSpeedUp.h"

using namespace eng;

namespace {
// The file's nodes
enum { kButton = 1, kName, kPicture, kCost, kTime, kCostIcon, kTimeIcon, kLevel, kArrow, kNext, kNextPlate };
}  // namespace

TechnicSoldierCell* TechnicSoldierCell::createWithSoldier(int soldier) {
  auto* cell = readScene<TechnicSoldierCell>("TechnicSoldierCell");
  cell->soldier_ = soldier;
  cell->refreshLayer();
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
  const int cost = localData<LocalTechnicData>()->GetGraduateSingleProperty(next, Property::Magicka);
  auto* costLabel = getChildByTag<BitmapLabel>(kCost);
  costLabel->setString(std::to_string(cost));
  costLabel->setColor(cost > city->GetModuleProperty(Property::Magicka) ? colors::red : colors::white);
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
