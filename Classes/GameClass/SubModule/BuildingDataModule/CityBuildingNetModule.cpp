#include "GameClass/SubModule/BuildingDataModule/CityBuildingNetModule.h"

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/DefineModule/Screens.h"
#include "GameClass/DefineModule/TDataType.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"
#include "GameClass/Rules/ItemIds.h"
#include "GameClass/SubModule/BuildingDataModule/BuildingTimeModule.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/QuestModule/TaskDataProvideModule.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameFunction.h"

using namespace eng;

namespace {

constexpr int kCityGroup = 0x1008;

PlayerSceneData* city() {
  return playerData<PlayerSceneData>();
}

constexpr u8 kCity = 0;  // the player has one

/// What names a building in a request.
std::tuple<u8, i32> named(const BuildStruct& building) {
  return {kCity, building.serial};
}

// Answers

void postBuilding(const char* event, int serial) {
  post(event, TDataType<int>::create(serial));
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
  if (!message->CheckError()) postBuilding("CREATE_BTN_LIST", place.serial);
  tell(refusal);
  return false;
}

void readTime(CommandMessage* message, TimeStruct& work) {
  work.time = message->ReadString();
  work.seconds = message->ReadCount();
}

/// What ending work at once cost; two fields behind it say nothing.
int readPrice(CommandMessage* message) {
  const int amount = message->ReadCount();
  message->ReadInt();
  message->ReadByte();
  return amount;
}

/// Work that the player paid to have done is done at once, as on the server: the next may begin.
void finish(const TimeStruct* work, int money, int amount) {
  controlModule<TaskDataProvideModule>()->UseResource(money, amount);
  if (work) BuildingTimeModule::finish(*work);
}

void cancel(TimeType type) {
  if (const TimeStruct* work = city()->GetBuildTimeByTag(type)) city()->RemoveBuildTime(work);
}

}  // namespace

void CityBuildingNetModule::cmdHandle(CommandMessage* message) {
  using Net = CityBuildingNetModule;
  static constexpr Reply<Net> kReplies[] = {
      {kCityGroup, 4, &Net::BuildBuildingBack, kEndsWait},
      {kCityGroup, 6, &Net::UpgradeBuildingBack, kEndsWait},
      {kCityGroup, 8, &Net::BackoutBuildingBack, kEndsWait},
      {kCityGroup, 10, &Net::CancelUpgradeBack, kEndsWait},
      {kCityGroup, 12, &Net::SpeedUpBuildingBack, kEndsWait},
      {kCityGroup, 14, &Net::StudyTechnicBack, kEndsWait},
      {kCityGroup, 17, &Net::SpeedUpStudyBack, kEndsWait},
      {kCityGroup, 19, &Net::CancelStudyBack, kEndsWait},
      {kCityGroup, 21, &Net::BuildWallDefenceBack, kEndsWait},
      {kCityGroup, 23, &Net::SpeedUpBuildWallDefenceBack, kEndsWait},
      {kCityGroup, 25, &Net::CancelBuildWallDefenceBack, kEndsWait},
      {kCityGroup, 27, &Net::BackoutWallDefenceBack, kEndsWait},
      {kCityGroup, 29, &Net::MainCityUpgradeBack, kEndsWait},
      {kCityGroup, 35, &Net::SmithDataRefreshBack, kEndsWait},
      {kCityGroup, 39, &Net::ModifyBuildLocationBack},
  };
  parseReply(this, kReplies, message);
}

// Building

bool CityBuildingNetModule::BuildBuilding(const BuildStruct& building) {
  if (!city()->HasQueueRoom()) {
    showBuildOffer();
    return false;
  }
  return ask(kCityGroup, 3, kCity, u8(building.x), u8(building.y), i16(building.type));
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
  postBuilding("ADD_NEW_BUILD_BACK", serial);
  playWAV("Sound/build.wav");
}

bool CityBuildingNetModule::UpgradeBuilding(const BuildStruct& building) {
  if (city()->HasQueueRoom()) return ask(kCityGroup, 5, named(building));
  showBuildOffer();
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
  postBuilding("CREATE_BTN_LIST", place.serial);
}

bool CityBuildingNetModule::BackoutBuilding(const BuildStruct& building) {
  return ask(kCityGroup, 7, named(building));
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
  return ask(kCityGroup, 9, named(building));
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
  postBuilding("CANCEL_UPGRADE_BACK", place.serial);
}

bool CityBuildingNetModule::SpeedUpBuilding(const BuildStruct& building) {
  return ask(kCityGroup, 11, named(building), u8(0), i32(Property::Diamonds));
}

void CityBuildingNetModule::SpeedUpBuildingBack(CommandMessage* message) {
  Place place;
  if (!agreed(message, "加速建筑升级失败！", place)) return;
  message->ReadInt();
  const int amount = message->ReadCount(), money = message->ReadInt();
  if (message->CheckError()) return;
  city()->SetModuleProperty(OperateSet, Property::SpedUp, 1);
  finish(city()->GetBuildTimeByTag(TimeBuilding, place.city, place.serial), money, amount);
  playWAV("Sound/build_speedup.mp3");
}

bool CityBuildingNetModule::ModifyBuildLocation(const BuildStruct& building, int x, int y) {
  return send(kCityGroup, 38, named(building), u8(x), u8(y));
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
    return send(kCityGroup, 40, named(building));
  tell("您不能对该建筑提取资源");
  return false;
}

// Research

bool CityBuildingNetModule::StudyTechnic(const TechnicClass& technic) {
  return ask(kCityGroup, 13, i16(technic.id), i16(technic.type));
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
}

bool CityBuildingNetModule::SpeedUpStudy() {
  return ask(kCityGroup, 16, u8(0), i32(Property::Diamonds));
}

void CityBuildingNetModule::SpeedUpStudyBack(CommandMessage* message) {
  if (!agreed(message, "加速科研失败！")) return;
  const int amount = readPrice(message);
  if (message->CheckError()) return;
  finish(city()->GetBuildTimeByTag(TimeTechnic), Property::Diamonds, amount);
  playWAV("Sound/technic_success.mp3");
}

bool CityBuildingNetModule::CancelStudy() {
  return ask(kCityGroup, 18);
}

void CityBuildingNetModule::CancelStudyBack(CommandMessage* message) {
  if (agreed(message, "取消科研失败！")) cancel(TimeTechnic);
}

// The wall

bool CityBuildingNetModule::BuildWallDefence(int defence, int count) {
  return ask(kCityGroup, 20, i16(defence), i32(count));
}

void CityBuildingNetModule::BuildWallDefenceBack(CommandMessage* message) {
  if (!agreed(message, "城防建造失败！")) return;
  TimeStruct work{TimeWallDefence, message->ReadShort()};
  work.count = message->ReadCount();
  readTime(message, work);
  if (message->CheckError()) return;
  CityRules::pay(city()->GetModuleDoubleProList(), localData<LocalMilitaryData>()->GetProperty({work.id, 0}),
                 work.count);
  city()->AddBuildTimeList(work);
  post("CITYWALL_LAYER_REFRESH");
}

bool CityBuildingNetModule::SpeedUpBuildWallDefence() {
  return ask(kCityGroup, 22, u8(0));
}

void CityBuildingNetModule::SpeedUpBuildWallDefenceBack(CommandMessage* message) {
  if (!agreed(message, "加速城防建造失败！")) return;
  const int amount = readPrice(message);
  if (message->CheckError()) return;
  finish(city()->GetBuildTimeByTag(TimeWallDefence), Property::Diamonds, amount);
  playWAV("Sound/use_buff.wav");
}

bool CityBuildingNetModule::CancelBuildWallDefence() {
  return ask(kCityGroup, 24);
}

void CityBuildingNetModule::CancelBuildWallDefenceBack(CommandMessage* message) {
  if (agreed(message, "取消城防建造失败！")) cancel(TimeWallDefence);
}

bool CityBuildingNetModule::BackoutWallDefence(int defence, int count) {
  return ask(kCityGroup, 26, i16(defence), i32(count));
}

void CityBuildingNetModule::BackoutWallDefenceBack(CommandMessage* message) {
  if (!agreed(message, "拆除城防失败！")) return;
  const int defence = message->ReadShort(), count = message->ReadCount();
  if (message->CheckError()) return;
  for (const int property : {defence, int(Property::WallDefences)})
    city()->SetModuleProperty(OperateAdd, property, -count);
}

// The city and its blacksmith

bool CityBuildingNetModule::MainCityUpgrade() {
  return ask(kCityGroup, 28);
}

void CityBuildingNetModule::MainCityUpgradeBack(CommandMessage* message) {
  if (!agreed(message, "主城升级失败！")) return;
  city()->SetModuleProperty(OperateAdd, Property::CityLevel, 1);
}

bool CityBuildingNetModule::SmithDataRefresh(int goodsID) {
  if (goodsID == Item::SmithCard && playerData<StorageDataManage>()->GetGoodCount(Item::SmithCard) == 0) {
    showQuickShop({Item::SmithCard});
    return false;
  }
  return ask(kCityGroup, 34, i32(goodsID));
}

void CityBuildingNetModule::SmithDataRefreshBack(CommandMessage* message) {
  if (!agreed(message, "刷新卡不足！")) return;
  const int goodsID = message->ReadInt();
  const std::string time = message->ReadString(), offer = message->ReadString();
  if (message->CheckError()) return;
  if (goodsID == Item::SmithCard) playerData<StorageDataManage>()->UseGood(Item::SmithCard, 1);
  city()->InitSmithTime(time);
  city()->setSmithEquipList(offer);
}
