#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"

#include <algorithm>

#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/BuildData/LocalBuildData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/TechnicData/LocalTechnicData.h"
#include "GameClass/SubModule/VIPModule/VIPManager.h"
#include "GameFunction.h"
#include "engine/base/Log.h"

using namespace eng;

namespace {

constexpr int kInteriorClass = 11100;

/// Research whose rows stand in the building tables.
bool isInterior(int id) {
  return id >= 11001 && id <= 11005;
}

const PropertyMap* researchCost(const PrimaryKey& research) {
  return research.first == kInteriorClass
             ? localData<LocalBuildData>()->GetProperty({research.second, research.third})
             : localData<LocalTechnicData>()->GetGraduateProperty(research);
}

}  // namespace

void PlayerSceneData::clearData() {
  clearBaseData();
  cities_.clear();
  technics_.clear();
  times_.clear();
  grows_.clear();
}

// Buildings

void PlayerSceneData::InitPlayerCityInfo(int city, Buildings buildings) {
  if (!cities_.try_emplace(city, std::move(buildings)).second) log("insert map data error");
}

const PlayerSceneData::Buildings& PlayerSceneData::GetCityBuildsInfo(int city) const {
  static const Buildings kNone;
  const auto found = cities_.find(city);
  if (found != cities_.end()) return found->second;
  log("Can not get the city_index = %d builds info", city);
  return kNone;
}

void PlayerSceneData::AddCityBuild(int city, const BuildStruct& building) {
  const auto found = cities_.find(city);
  if (found == cities_.end()) return log("Can not get the city_index = %d builds info", city);
  found->second.try_emplace(building.serial, building);
}

BuildStruct* PlayerSceneData::GetCityBuildInfo(int city, int serial) {
  const auto buildings = cities_.find(city);
  if (buildings == cities_.end()) return nullptr;
  const auto found = buildings->second.find(serial);
  return found == buildings->second.end() ? nullptr : &found->second;
}

void PlayerSceneData::RemoveCityBuildInfo(int city, int serial) {
  const auto buildings = cities_.find(city);
  if (buildings == cities_.end() || !buildings->second.erase(serial)) return;
  grows_.erase(serial);
  log("remove build_index = %d success", serial);
}

int PlayerSceneData::GetBuildLevel(int buildType) const {
  for (const auto& [city, buildings] : cities_)
    for (const auto& [serial, building] : buildings)
      if (building.type == buildType) return building.level;
  log("Can not get the build_id = %d level", buildType);
  return 0;
}

int PlayerSceneData::GetBuildMaxLevelOrCount(int buildType, MaxType what) const {
  int level = 0, count = 0;
  for (const auto& [city, buildings] : cities_) {
    for (const auto& [serial, building] : buildings) {
      if (building.type != buildType) continue;
      level = std::max(level, building.level);
      ++count;
    }
  }
  return what == MaxLevel ? level : count;
}

int PlayerSceneData::GetAppointBCount(int buildType, int level) const {
  int count = 0;
  for (const auto& [city, buildings] : cities_)
    for (const auto& [serial, building] : buildings)
      count += building.type == buildType && building.level >= level;
  return count;
}

// Research

TechnicInfo* PlayerSceneData::GetTechnicInfo(const TechnicClass& technic) {
  const auto found = technics_.find(technic);
  return found == technics_.end() ? nullptr : &found->second;
}

int PlayerSceneData::GetTechnicInfoLevel(const TechnicClass& technic) const {
  const auto found = technics_.find(technic);
  return found == technics_.end() ? 0 : found->second.level;
}

// Running work

void PlayerSceneData::AddBuildTimeList(TimeStruct work) {
  GameDate counted;
  counted.str_to_datetime(work.time.c_str());
  const time_t passed = (CGamePlayer::SharedIntance()->GetCurGameTime() - counted).time();
  work.seconds -= int(std::clamp<time_t>(passed, 0, std::max(work.seconds, 0)));
  times_.push_back(std::move(work));
}

TimeStruct* PlayerSceneData::GetBuildTime(int index) {
  return index >= 0 && index < GetCurTimeCount() ? &*std::next(times_.begin(), index) : nullptr;
}

TimeStruct* PlayerSceneData::GetBuildTimeByTag(TimeType type, int city, int serial) {
  for (TimeStruct& work : times_)
    if (work.type == type && (type != TimeBuilding || (work.subID == city && work.serial == serial)))
      return &work;
  return nullptr;
}

bool PlayerSceneData::CheckBuildTime(TimeType type, int id, int id2) const {
  return std::any_of(times_.begin(), times_.end(), [&](const TimeStruct& work) {
    return work.type == type && work.id == id && (type != TimeTechnic || work.subID == id2);
  });
}

void PlayerSceneData::RemoveBuildTime(const TimeStruct* work) {
  if (times_.remove_if([work](const TimeStruct& other) { return &other == work; }) == 0)
    log("Can not remove timeStruct");
}

int PlayerSceneData::GetCurBuildingCount() const {
  return int(std::count_if(times_.begin(), times_.end(),
                           [](const TimeStruct& work) { return work.type == TimeBuilding; }));
}

bool PlayerSceneData::HasQueueRoom() const {
  int vipPlaces = 0;
  playerData<VIPManager>()->GetVipBonusData(VIP_BuildQueue, vipPlaces);
  return CityRules::queueHasRoom(GetModuleDoubleProList(), vipPlaces, GetCurBuildingCount());
}

// Resources and the values that hang on buildings

void PlayerSceneData::ConsumePlayerRes(const BuildKey& building) {
  CityRules::pay(GetModuleDoubleProList(), localData<LocalBuildData>()->GetProperty(building));
}

void PlayerSceneData::ConsumePlayerRes(const PrimaryKey& research) {
  CityRules::pay(GetModuleDoubleProList(), researchCost(research));
}

int PlayerSceneData::GetWallEndure() const {
  return CityRules::wallEndurance(GetModuleDoubleProList(), GetBuildLevel(BuildingType::Wall));
}

// Production

void PlayerSceneData::updateBuildGrowInfo(const BuildStruct& building) {
  const auto* table = localData<LocalBuildData>();
  const BuildKey row{building.type, building.level};
  GrowStruct& grow = grows_[building.serial];
  grow.serial = building.serial;
  grow.perHour = table->GetSingleProperty(row, Property::OutputPerHour);
  grow.capacity = table->GetSingleProperty(row, Property::StorageCap);
}

void PlayerSceneData::pickupResource(const BuildStruct& building) {
  const auto found = grows_.find(building.serial);
  const bool gold = building.type == BuildingType::GoldMine;
  if (found != grows_.end() && (gold || building.type == BuildingType::MagickaValve)) {
    CityRules::collect(GetModuleDoubleProList(), gold ? Property::Gold : Property::Magicka, found->second);
    playWAV(gold ? "Sound/obtain_gold.wav" : "Sound/obtain_magicka.wav");
  }
}

// The blacksmith

void PlayerSceneData::setSmithEquipList(const std::string& text) {
  if (text.empty()) return;
  smithEquipment_.clear();
  for (const std::string& id : SplitString(text, ',')) smithEquipment_.push_back(StringToInteger(id));
}

// Whether the player may build or research

bool PlayerSceneData::EnableBuild(const BuildKey& building, bool& single, Unmet& levels,
                                  Missing& resources) const {
  const int allowed = localData<LocalBuildData>()->GetBuildLimitProperty(building.id, Property::BuildLimit);
  single = building.level == 1 && allowed > 0 && GetBuildMaxLevelOrCount(building.id, MaxCount) >= allowed;
  if (single) return false;
  const bool reached = BuildLevelEnable(building, levels);
  return BuildResEnable(building, resources) && reached;
}

bool PlayerSceneData::BuildLevelEnable(const BuildKey& building, Unmet& unmet) const {
  const auto needs = localData<LocalBuildData>()->GetLimitProperty(building, Property::Requirement);
  unmet = CityRules::unmetNeeds(GetModuleDoubleProList(), needs,
                                [this](int id) { return GetBuildMaxLevelOrCount(id, MaxLevel); });
  return unmet.empty();
}

bool PlayerSceneData::BuildResEnable(const BuildKey& building, Missing& missing) const {
  missing = CityRules::missingResources(GetModuleDoubleProList(),
                                        localData<LocalBuildData>()->GetProperty(building));
  return missing.empty();
}

bool PlayerSceneData::TechnicEnable(const PrimaryKey& research, Unmet& levels, Missing& resources) const {
  const bool reached = technicLevelEnable(research, levels);
  return technicResEnable(research, resources) && reached;
}

bool PlayerSceneData::technicLevelEnable(const PrimaryKey& research, Unmet& unmet) const {
  const auto needs = research.first == kInteriorClass
                         ? localData<LocalBuildData>()->GetLimitProperty({research.second, research.third},
                                                                         Property::Requirement)
                         : localData<LocalTechnicData>()->GetGraduateLimitProperty(research);
  unmet = CityRules::unmetNeeds(GetModuleDoubleProList(), needs, [this](int id) {
    return isInterior(id) ? GetTechnicInfoLevel({kInteriorClass, id}) : GetBuildMaxLevelOrCount(id, MaxLevel);
  });
  return unmet.empty();
}

bool PlayerSceneData::technicResEnable(const PrimaryKey& research, Missing& missing) const {
  missing = CityRules::missingResources(GetModuleDoubleProList(), researchCost(research));
  return missing.empty();
}

int cityValue(int property) {
  return wholeValue(&playerData<PlayerSceneData>()->GetModuleDoubleProList(), property);
}
