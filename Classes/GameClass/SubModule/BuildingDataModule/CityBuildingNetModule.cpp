#include "GameClass/SubModule/BuildingDataModule/CityBuildingNetModule.h"

#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/DefineModule/TDataType.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/QuestModule/TaskDataProvideModule.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/LocalizedString.h"
#include "GameLayer/LayerModule/DetailsLayer/CityOffers.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "engine/base/NotificationCenter.h"

using namespace eng;

namespace {

constexpr int kGroup = 0x1008;
constexpr int kRefreshCard = 24109;

PlayerSceneData* city() {
  return playerData<PlayerSceneData>();
}

// Requests

/// They start with the city, of which the player has one.
CommandMessage cityRequest(int action) {
  CommandMessage message = request(kGroup, action);
  message.WriteByte(0);
  return message;
}

CommandMessage buildingRequest(int action, const BuildStruct& building) {
  CommandMessage message = cityRequest(action);
  message.WriteInt(building.serial);
  return message;
}

CommandMessage defenceRequest(int action, int defence, int count) {
  CommandMessage message = request(kGroup, action);
  message.WriteShort(int16_t(defence));
  message.WriteInt(count);
  return message;
}

// Answers

void post(const char* event) {
  NotificationCenter::shared()->post(event);
}

void post(const char* event, int serial) {
  NotificationCenter::shared()->post(event, TDataType<int>::create(serial));
}

void tell(const char* text) {
  AlertTell(LocalizedString(text, "CityBuildNetModule提示"));
}

/// Whether the server agreed; else the player is told.
bool agreed(CommandMessage* message, const char* refusal) {
  if (message->ReadByte() == 1) return true;
  tell(refusal);
  return false;
}

struct Place {
  int city, serial;
};

Place readPlace(CommandMessage* message) {
  return {message->ReadByte(), message->ReadInt()};
}

/// The same for work on a building, whose menu comes back after a refusal.
bool agreed(CommandMessage* message, const char* refusal, Place& place) {
  const bool done = message->ReadByte() == 1;
  place = readPlace(message);
  if (done) return true;
  if (!message->CheckError()) post("CREATE_BTN_LIST", place.serial);
  post("MAIN_VIEW_REFRESH");
  tell(refusal);
  return false;
}

void readTime(CommandMessage* message, TimeStruct& work) {
  work.time = message->ReadString();
  work.seconds = message->ReadInt();
}

/// What ending work at once cost; two fields behind it say nothing.
int readPrice(CommandMessage* message) {
  const int amount = message->ReadInt();
  message->ReadInt();
  message->ReadByte();
  return amount;
}

/// Work that the player paid to have done is done with the next tick.
void finish(TimeStruct* work, int money, int amount) {
  if (!work) return;
  work->seconds = 0;
  controlModule<TaskDataProvideModule>()->UseResource(money, amount);
}

void cancel(TimeType type) {
  if (const TimeStruct* work = city()->GetBuildTimeByTag(type)) city()->RemoveBuildTime(work);
}

}  // namespace

void CityBuildingNetModule::cmdHandle(CommandMessage* message) {
  using Net = CityBuildingNetModule;
  static constexpr Reply<Net> kReplies[] = {
      {kGroup, 4, &Net::BuildBuildingBack, kEndsWait},
      {kGroup, 6, &Net::UpgradeBuildingBack, kEndsWait},
      {kGroup, 8, &Net::BackoutBuildingBack, kEndsWait},
      {kGroup, 10, &Net::CancelUpgradeBack, kEndsWait},
      {kGroup, 12, &Net::SpeedUpBuildingBack, kEndsWait},
      {kGroup, 14, &Net::StudyTechnicBack, kEndsWait},
      {kGroup, 17, &Net::SpeedUpStudyBack, kEndsWait},
      {kGroup, 19, &Net::CancelStudyBack, kEndsWait},
      {kGroup, 21, &Net::BuildWallDefenceBack, kEndsWait},
      {kGroup, 23, &Net::SpeedUpBuildWallDefenceBack, kEndsWait},
      {kGroup, 25, &Net::CancelBuildWallDefenceBack, kEndsWait},
      {kGroup, 27, &Net::BackoutWallDefenceBack, kEndsWait},
      {kGroup, 29, &Net::MainCityUpgradeBack, kEndsWait},
      {kGroup, 35, &Net::SmithDataRefreshBack, kEndsWait},
      {kGroup, 39, &Net::ModifyBuildLocationBack},
  };
  parseReply(this, kReplies, message);
}

// Building

bool CityBuildingNetModule::BuildBuilding(const BuildStruct& building) {
  if (!city()->HasQueueRoom()) {
    OfferBuildPlace();
    return false;
  }
  CommandMessage message = cityRequest(3);
  message.WriteByte(char(building.x));
  message.WriteByte(char(building.y));
  message.WriteShort(int16_t(building.type));
  return ask(message);
}

void CityBuildingNetModule::BuildBuildingBack(CommandMessage* message) {
  if (!agreed(message, "建筑新建筑失败！")) return post("ADD_NEW_BUILD_BACK");
  const auto [cityIndex, serial] = readPlace(message);
  const int x = message->ReadByte(), y = message->ReadByte(), type = message->ReadShort();
  TimeStruct work{TimeBuilding, type, cityIndex, serial};
  readTime(message, work);
  if (message->CheckError()) return;
  city()->AddCityBuild(0, {serial, x, y, type, 0, 1});
  city()->AddBuildTimeList(work);
  city()->ConsumePlayerRes(BuildKey{type, 1});
  post("ADD_NEW_BUILD_BACK", serial);
  playWAV("Sound/build.wav");
}

bool CityBuildingNetModule::UpgradeBuilding(const BuildStruct& building) {
  if (city()->HasQueueRoom()) return ask(buildingRequest(5, building));
  OfferBuildPlace();
  return false;
}

void CityBuildingNetModule::UpgradeBuildingBack(CommandMessage* message) {
  Place place;
  if (!agreed(message, "建筑升级失败！", place)) return;
  TimeStruct work{TimeBuilding, 0, place.city, place.serial};
  readTime(message, work);
  if (message->CheckError()) return;
  if (BuildStruct* building = city()->GetCityBuildInfo(place.city, place.serial)) {
    building->state = 1;
    work.id = building->type;
    work.level = building->level;
    city()->ConsumePlayerRes(BuildKey{building->type, building->level + 1});
    city()->AddBuildTimeList(work);
  }
  playWAV("Sound/build.wav");
  post("CREATE_BTN_LIST", place.serial);
  post("MAIN_VIEW_REFRESH");
}

bool CityBuildingNetModule::BackoutBuilding(const BuildStruct& building) {
  return ask(buildingRequest(7, building));
}

void CityBuildingNetModule::BackoutBuildingBack(CommandMessage* message) {
  if (!agreed(message, "拆除建筑失败！")) return;
  const auto [cityIndex, serial] = readPlace(message);
  const BuildStruct* building = city()->GetCityBuildInfo(cityIndex, serial);
  if (!building) return;
  city()->RelatePropertyModify(building->type, building->level, CityRules::RelationTaken);
  city()->SetModuleProperty(OperateAdd, Property::Glory, -CityRules::gloryOf(building->level));
  city()->RemoveCityBuildInfo(cityIndex, serial);
}

bool CityBuildingNetModule::CancelUpgrade(const BuildStruct& building) {
  return ask(buildingRequest(9, building));
}

void CityBuildingNetModule::CancelUpgradeBack(CommandMessage* message) {
  Place place;
  if (!agreed(message, "取消建筑升级失败！", place)) return;
  BuildStruct* building = city()->GetCityBuildInfo(place.city, place.serial);
  if (!building) return;
  building->state = 0;
  if (const TimeStruct* work = city()->GetBuildTimeByTag(TimeBuilding, place.city, place.serial))
    city()->RemoveBuildTime(work);
  if (building->level == 0) city()->RemoveCityBuildInfo(place.city, place.serial);
  post("CANCEL_UPGRADE_BACK", place.serial);
  post("MAIN_VIEW_REFRESH");
}

bool CityBuildingNetModule::SpeedUpBuilding(const BuildStruct& building) {
  CommandMessage message = buildingRequest(11, building);
  message.WriteByte(0);
  message.WriteInt(Property::Diamonds);
  return ask(message);
}

void CityBuildingNetModule::SpeedUpBuildingBack(CommandMessage* message) {
  Place place;
  if (!agreed(message, "加速建筑升级失败！", place)) return;
  message->ReadInt();
  const int amount = message->ReadInt(), money = message->ReadInt();
  if (message->CheckError()) return;
  city()->SetModuleProperty(OperateSet, Property::SpedUp, 1);
  finish(city()->GetBuildTimeByTag(TimeBuilding, place.city, place.serial), money, amount);
  playWAV("Sound/build_speedup.mp3");
  post("MAIN_VIEW_REFRESH");
}

bool CityBuildingNetModule::ModifyBuildLocation(const BuildStruct& building, int x, int y) {
  CommandMessage message = buildingRequest(38, building);
  message.WriteByte(char(x));
  message.WriteByte(char(y));
  return send(message);
}

void CityBuildingNetModule::ModifyBuildLocationBack(CommandMessage* message) {
  if (!agreed(message, "移动建筑失败")) return;
  const auto [cityIndex, serial] = readPlace(message);
  const int x = message->ReadByte(), y = message->ReadByte();
  BuildStruct* building = city()->GetCityBuildInfo(cityIndex, serial);
  if (message->CheckError() || !building) return;
  building->x = x;
  building->y = y;
}

bool CityBuildingNetModule::PickUpResource(const BuildStruct& building) {
  if (building.type == BuildingType::GoldMine || building.type == BuildingType::MagickaValve)
    return send(buildingRequest(40, building));
  tell("您不能对该建筑提取资源");
  return false;
}

// Research

bool CityBuildingNetModule::StudyTechnic(const TechnicClass& technic) {
  CommandMessage message = request(kGroup, 13);
  message.WriteShort(int16_t(technic.id));
  message.WriteShort(int16_t(technic.type));
  return ask(message);
}

void CityBuildingNetModule::StudyTechnicBack(CommandMessage* message) {
  constexpr const char* kRefusal = "科研研究失败！";
  if (!agreed(message, kRefusal)) return;
  const TechnicClass technic{message->ReadShort(), message->ReadShort()};
  TimeStruct work{TimeTechnic, technic.type, technic.id};
  readTime(message, work);
  if (message->CheckError()) return;
  if (!city()->GetTechnicInfo(technic)) return tell(kRefusal);
  work.level = city()->GetTechnicInfoLevel(technic);
  city()->ConsumePlayerRes(PrimaryKey{technic.type, technic.id, work.level + 1});
  city()->AddBuildTimeList(work);
  playWAV("Sound/technic_success.mp3");
  post("MAIN_VIEW_REFRESH");
}

bool CityBuildingNetModule::SpeedUpStudy() {
  CommandMessage message = request(kGroup, 16);
  message.WriteByte(0);
  message.WriteInt(Property::Diamonds);
  return ask(message);
}

void CityBuildingNetModule::SpeedUpStudyBack(CommandMessage* message) {
  if (!agreed(message, "加速科研失败！")) return;
  const int amount = readPrice(message);
  if (message->CheckError()) return;
  finish(city()->GetBuildTimeByTag(TimeTechnic), Property::Diamonds, amount);
  playWAV("Sound/technic_success.mp3");
}

bool CityBuildingNetModule::CancelStudy() {
  return ask(request(kGroup, 18));
}

void CityBuildingNetModule::CancelStudyBack(CommandMessage* message) {
  if (agreed(message, "取消科研失败！")) cancel(TimeTechnic);
}

// The wall

bool CityBuildingNetModule::BuildWallDefence(int defence, int count) {
  return ask(defenceRequest(20, defence, count));
}

void CityBuildingNetModule::BuildWallDefenceBack(CommandMessage* message) {
  if (!agreed(message, "城防建造失败！")) return;
  TimeStruct work{TimeWallDefence, message->ReadShort()};
  work.count = message->ReadInt();
  readTime(message, work);
  if (message->CheckError()) return;
  CityRules::pay(city()->GetModuleDoubleProList(), localData<LocalMilitaryData>()->GetProperty({work.id, 0}),
                 work.count);
  city()->AddBuildTimeList(work);
  post("MAIN_VIEW_REFRESH");
  post("CITYWALL_LAYER_REFRESH");
}

bool CityBuildingNetModule::SpeedUpBuildWallDefence() {
  CommandMessage message = request(kGroup, 22);
  message.WriteByte(0);
  return ask(message);
}

void CityBuildingNetModule::SpeedUpBuildWallDefenceBack(CommandMessage* message) {
  if (!agreed(message, "加速城防建造失败！")) return;
  const int amount = readPrice(message);
  if (message->CheckError()) return;
  finish(city()->GetBuildTimeByTag(TimeWallDefence), Property::Diamonds, amount);
  playWAV("Sound/use_buff.wav");
}

bool CityBuildingNetModule::CancelBuildWallDefence() {
  return ask(request(kGroup, 24));
}

void CityBuildingNetModule::CancelBuildWallDefenceBack(CommandMessage* message) {
  if (agreed(message, "取消城防建造失败！")) cancel(TimeWallDefence);
}

bool CityBuildingNetModule::BackoutWallDefence(int defence, int count) {
  return ask(defenceRequest(26, defence, count));
}

void CityBuildingNetModule::BackoutWallDefenceBack(CommandMessage* message) {
  if (!agreed(message, "拆除城防失败！")) return;
  const int defence = message->ReadShort(), count = message->ReadInt();
  if (message->CheckError()) return;
  for (const int property : {defence, int(Property::WallDefences)})
    city()->SetModuleProperty(OperateAdd, property, -count);
}

// The city and its blacksmith

bool CityBuildingNetModule::MainCityUpgrade() {
  return ask(request(kGroup, 28));
}

void CityBuildingNetModule::MainCityUpgradeBack(CommandMessage* message) {
  if (!agreed(message, "主城升级失败！")) return;
  city()->SetModuleProperty(OperateAdd, Property::CityLevel, 1);
  post("MAIN_VIEW_REFRESH");
}

bool CityBuildingNetModule::SmithDataRefresh(int goodsID) {
  if (goodsID == kRefreshCard && playerData<StorageDataManage>()->GetGoodCount(kRefreshCard) == 0) {
    OpenQuickShop({kRefreshCard});
    return false;
  }
  CommandMessage message = request(kGroup, 34);
  message.WriteInt(goodsID);
  return ask(message);
}

void CityBuildingNetModule::SmithDataRefreshBack(CommandMessage* message) {
  if (!agreed(message, "刷新卡不足！")) return;
  const int goodsID = message->ReadInt();
  const std::string time = message->ReadString(), offer = message->ReadString();
  if (message->CheckError()) return;
  if (goodsID == kRefreshCard) playerData<StorageDataManage>()->UseGood(kRefreshCard, 1);
  city()->InitSmithTime(time);
  city()->setSmithEquipList(offer);
  post("REFRESH_SMITH_BACK");
}
