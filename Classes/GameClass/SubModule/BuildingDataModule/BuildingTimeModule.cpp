#include "GameClass/SubModule/BuildingDataModule/BuildingTimeModule.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/TDataType.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "engine/base/NotificationCenter.h"

using namespace eng;

void BuildingTimeModule::Update() {
  auto* city = playerData<PlayerSceneData>();
  CityRules::lowerCityLevel(city->GetModuleDoubleProList());
  for (int i = city->GetCurTimeCount() - 1; i >= 0; --i) {
    TimeStruct* work = city->GetBuildTime(i);
    if (--work->seconds <= 0) finish(*work);
  }
}

void BuildingTimeModule::finish(const TimeStruct& due) {
  const TimeStruct work = due;
  playerData<PlayerSceneData>()->RemoveBuildTime(&due);
  switch (work.type) {
    case TimeBuilding:
      return finishBuilding(work);
    case TimeTechnic:
      return finishTechnic(work);
    case TimeWallDefence:
      return finishWallDefence(work);
  }
}

void BuildingTimeModule::finishBuilding(const TimeStruct& work) {
  auto* city = playerData<PlayerSceneData>();
  BuildStruct* building = city->GetCityBuildInfo(work.subID, work.serial);
  if (!building) return;
  building->state = 0;
  ++building->level;
  CityRules::reachLevel(city->GetModuleDoubleProList(),
                        playerData<LordDataManage>()->GetModuleDoubleProList(), building->type,
                        building->level);
  city->updateBuildGrowInfo(*building);
  NotificationCenter::shared()->post("UPDATE_SUCCESS_BACK", TDataType<int>::create(work.serial));
}

void BuildingTimeModule::finishTechnic(const TimeStruct& work) {
  auto* city = playerData<PlayerSceneData>();
  const int level = work.level + 1;
  city->SetTechnicInfoList({work.id, work.subID}, {level});
  city->RelatePropertyModify(work.subID, level, CityRules::RelationGained);
  NotificationCenter::shared()->post("TECHNIC_SOLDIER_CELLS_REFRESH");
}

void BuildingTimeModule::finishWallDefence(const TimeStruct& work) {
  auto* city = playerData<PlayerSceneData>();
  for (const int property : {work.id, int(Property::WallDefences)})
    city->SetModuleProperty(OperateAdd, property, work.count);
  NotificationCenter::shared()->post("CITYWALL_LAYER_REFRESH");
}
