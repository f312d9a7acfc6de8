/*
 * Plugs the making of wall defences into the shared speed-up window: the window gets its timer
 * from the entry under TimeWallDefence and sends its request through the city's net module.
 */
#include "GameLayer/LayerModule/CityWallLayer/CityWallSpeedUp.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/BuildingDataModule/CityBuildingNetModule.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"

const TimeStruct* CityWallSpeedUp::getWork() const {
  return playerData<PlayerSceneData>()->GetBuildTimeByTag(TimeWallDefence);
}

void CityWallSpeedUp::requestSpeedUp() {
  netModule<CityBuildingNetModule>()->SpeedUpBuildWallDefence();
}
