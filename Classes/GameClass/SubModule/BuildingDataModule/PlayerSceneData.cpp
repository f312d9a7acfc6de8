#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"

#include <algorithm>
#include <cmath>

#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/BuildData/LocalBuildData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/TechnicData/LocalTechnicData.h"
#include "GameFunction.h"
#include "engine/base/Log.h"
#include "engine/base/NotificationCenter.h"

using namespace eng;

namespace {

constexpr int kInteriorClass = 11100;
constexpr int kStorageWithoutWarehouse = 20000;

/// Research whose rows stand in the building tables.
bool isInterior(int id) {
  return id >= 11001 && id <= 11005;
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

// Resources and the values that hang on buildings

void PlayerSceneData::ConsumePlayerRes(const BuildKey& building) {
  pay(localData<LocalBuildData>()->GetProperty(building), isInterior(building.id));
}

void PlayerSceneData::ConsumePlayerRes(const PrimaryKey& research) {
  pay(localData<LocalTechnicData>()->GetGraduateProperty(research), true);
}

void PlayerSceneData::pay(const PropertyMap* cost, bool diamonds) {
  for (const int money : {Property::Magicka, Property::Gold, Property::Diamonds})
    if (money != Property::Diamonds || diamonds)
      ModifyPlayerMoney(OperateSet, money, std::max(GetModuleProperty(money) - wholeValue(cost, money), 0.0));
}

void PlayerSceneData::RelatePropertyModify(int id, int level, RelationType relation) {
  std::vector<int> related;
  LocalDataManage::SharedIntance()->isPropertyIDRelateOther(id, related);
  const auto* table = localData<LocalBuildData>();
  for (const int property : related) {
    const int value = table->GetSingleProperty({id, level}, property);
    const bool storage = id == BuildingType::Warehouse && property == Property::StorageCap;
    switch (relation) {
      case RelationLoaded:
        SetModuleProperty(id == BuildingType::Warehouse ? OperateSet : OperateAdd, property, value);
        break;
      case RelationGained:
        if (storage && level == 1) {
          SetModuleProperty(OperateSet, property, value);
        } else {
          SetModuleProperty(OperateAdd, property,
                            value - table->GetSingleProperty({id, level - 1}, property));
        }
        break;
      case RelationTaken:
        if (storage) {
          SetModuleProperty(OperateSet, property, kStorageWithoutWarehouse);
        } else {
          SetModuleProperty(OperateAdd, property, -value);
        }
    }
  }
}

int PlayerSceneData::GetWallEndure() const {
  const int level = GetBuildLevel(BuildingType::Wall);
  const double endurance = localData<LocalBuildData>()->GetSingleProperty({BuildingType::Wall, level},
                                                                          Property::WallEnduranceBonus);
  return int(std::ceil(endurance * 10000 * (GetModuleProperty(Property::WallEnduranceBonus) + 100) / 100));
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
    const int money = gold ? Property::Gold : Property::Magicka;
    const int cap = int(GetModuleProperty(Property::StorageCap));
    SetModuleProperty(OperateSet, money,
                      std::min<double>(GetModuleProperty(money) + found->second.stored, cap));
    found->second.stored = 0;
    playWAV(gold ? "Sound/obtain_gold.wav" : "Sound/obtain_magicka.wav");
  }
  NotificationCenter::shared()->post("MAIN_VIEW_REFRESH");
}

// The blacksmith

void PlayerSceneData::setSmithEquipList(const std::string& text) {
  if (text.empty()) return;
  smithEquipment_.clear();
  for (const std::string& id : SplitString(text, ',')) smithEquipment_.push_back(StringToInteger(id));
}

// Whether the player may build or research

bool PlayerSceneData::EnableBuild(const BuildKey& building, bool& single, std::vector<int>& levels,
                                  std::vector<int>& resources) const {
  const int allowed = localData<LocalBuildData>()->GetBuildLimitProperty(building.id, Property::BuildLimit);
  single = building.level == 1 && allowed > 0 && GetBuildMaxLevelOrCount(building.id, MaxCount) >= allowed;
  if (single) return false;
  const bool reached = BuildLevelEnable(building, levels);
  return BuildResEnable(building, resources) && reached;
}

bool PlayerSceneData::BuildLevelEnable(const BuildKey& building, std::vector<int>& unmet) const {
  return levelsReached(localData<LocalBuildData>()->GetLimitProperty(building, Property::Requirement), false,
                       unmet);
}

bool PlayerSceneData::BuildResEnable(const BuildKey& building, std::vector<int>& unmet) const {
  return affordable(localData<LocalBuildData>()->GetProperty(building), unmet);
}

bool PlayerSceneData::TechnicEnable(const PrimaryKey& research, std::vector<int>& levels,
                                    std::vector<int>& resources) const {
  const bool reached = technicLevelEnable(research, levels);
  return technicResEnable(research, resources) && reached;
}

bool PlayerSceneData::technicLevelEnable(const PrimaryKey& research, std::vector<int>& unmet) const {
  return levelsReached(research.first == kInteriorClass
                           ? localData<LocalBuildData>()->GetLimitProperty({research.second, research.third},
                                                                           Property::Requirement)
                           : localData<LocalTechnicData>()->GetGraduateLimitProperty(research),
                       true, unmet);
}

bool PlayerSceneData::technicResEnable(const PrimaryKey& research, std::vector<int>& unmet) const {
  return affordable(research.first == kInteriorClass
                        ? localData<LocalBuildData>()->GetProperty({research.second, research.third})
                        : localData<LocalTechnicData>()->GetGraduateProperty(research),
                    unmet);
}

bool PlayerSceneData::levelsReached(const std::vector<std::string>& needs, bool research,
                                    std::vector<int>& unmet) const {
  if (needs.size() % 2 == 0) {
    for (size_t i = 0; i < needs.size(); i += 2) {
      const int id = StringToInteger(needs[i]), level = StringToInteger(needs[i + 1]);
      const int reached = id == BuildingType::City     ? int(GetModuleProperty(Property::CityLevel))
                          : research && isInterior(id) ? GetTechnicInfoLevel({kInteriorClass, id})
                                                       : GetBuildMaxLevelOrCount(id, MaxLevel);
      if (reached < level) unmet.insert(unmet.end(), {id, level});
    }
  }
  return unmet.empty();
}

bool PlayerSceneData::affordable(const PropertyMap* cost, std::vector<int>& unmet) const {
  for (const int money : {Property::Magicka, Property::Gold}) {
    const int price = wholeValue(cost, money);
    if (int(GetModuleProperty(money)) < price) unmet.insert(unmet.end(), {money, price});
  }
  return unmet.empty();
}
