#include "GameClass/SubModule/BuildingDataModule/CityBuildingNetModule.h"

#include "GameClass/DefineModule/Request.h"
#include "GameLayer/GeneralLayer/CustomIndicator.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"

static CommandMessage cityRequest(int action) {
  CommandMessage message = request(0x1008, action);
  message.WriteByte(0);  // the player's only city
  return message;
}

bool CityBuildingNetModule::BuildBuilding(const BuildStruct& building) {
  CommandMessage message = cityRequest(3);
  message.WriteByte(building.x);
  message.WriteByte(building.y);
  message.WriteShort(building.type);
  return CustomIndicator::sharedInstance()->SendAndWait(message);
}

bool CityBuildingNetModule::CancelUpgrade(const BuildStruct& building) {
  CommandMessage message = cityRequest(9);
  message.WriteInt(building.serial);
  return CustomIndicator::sharedInstance()->SendAndWait(message);
}

bool CityBuildingNetModule::ModifyBuildLocation(const BuildStruct& building, int x, int y) {
  CommandMessage message = cityRequest(38);
  message.WriteInt(building.serial);
  message.WriteByte(x);
  message.WriteByte(y);
  return NetCenter::sharedNetCenter()->sendCmd(message, true);
}

bool CityBuildingNetModule::PickUpResource(const BuildStruct& building) {
  CommandMessage message = cityRequest(40);
  message.WriteInt(building.serial);
  return NetCenter::sharedNetCenter()->sendCmd(message, true);
}
