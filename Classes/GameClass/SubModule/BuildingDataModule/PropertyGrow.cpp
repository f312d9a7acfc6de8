#include "GameClass/SubModule/BuildingDataModule/PropertyGrow.h"

#include <utility>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/Rules/GameTime.h"
#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/VIPModule/VIPManager.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"

PropertyGrow::PropertyGrow() : lastGrowth_(gameSeconds()), lastMobility_(gameSeconds()) {}

void PropertyGrow::begin() {
  lastGrowth_ = gameSeconds() - gameTime().time() % 60;
}

void PropertyGrow::Update() {
  // After a pause there may be many periods to make up for.
  for (; gameSeconds() - lastGrowth_ >= 60; lastGrowth_ += 60) PropertyByTimeUpdate();
  for (; gameSeconds() - lastMobility_ >= 6; lastMobility_ += 6)
    CityRules::growActionPoints(1, playerData<LordDataManage>()->GetModuleDoubleProList());
}

void PropertyGrow::PropertyByTimeUpdate() {
  auto* city = playerData<PlayerSceneData>();
  int recruits = 0;
  playerData<VIPManager>()->GetVipBonusData(VIP_Recruits, recruits);
  CityRules::passMinutes(1, city->GetModuleDoubleProList(),
                         playerData<LordDataManage>()->GetModuleDoubleProList(), city->getAllBuildGrow(),
                         {recruits, AllianceInfoDataManage::GetIntance()->GetProductionBonus()},
                         city->GetWallEndure(), !std::exchange(firstRun_, false));
}
