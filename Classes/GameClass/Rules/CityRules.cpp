#include "GameClass/Rules/CityRules.h"

#include <algorithm>
#include <cmath>

#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/BuildData/LocalBuildData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"
#include "GameClass/LocalDataModule/TechnicData/LocalTechnicData.h"
#include "GameClass/Rules/Values.h"

namespace CityRules {

namespace {

constexpr int kStorageWithoutWarehouse = 20000;

int tableValue(const BuildKey& building, int property) {
  return localData<LocalBuildData>()->GetSingleProperty(building, property);
}

int quicker(int64_t seconds, int percent) {
  return int(seconds * 100 / std::max(percent + 100, 1));
}

}  // namespace

// Work

bool queueHasRoom(const PropertyMap& city, int vipPlaces, int buildingsAtWork) {
  return exactValue(&city, Property::BuildQueue) + vipPlaces > buildingsAtWork;
}

int buildSeconds(const PropertyMap& city, int vipSpeed, const BuildKey& building) {
  return quicker(tableValue(building, Property::Seconds), wholeValue(&city, Property::BuildSpeed) + vipSpeed);
}

int researchSeconds(const PropertyMap& city, const PrimaryKey& research) {
  return quicker(localData<LocalTechnicData>()->GetGraduateSingleProperty(research, Property::Seconds),
                 wholeValue(&city, Property::ResearchSpeed));
}

int defenceSeconds(const PropertyMap& city, int defence, int count) {
  const int seconds = localData<LocalMilitaryData>()->GetSingleProperty({defence, 0}, Property::Seconds);
  return count * quicker(seconds, wholeValue(&city, Property::WallDefenceSpeed));
}

void pay(PropertyMap& city, const PropertyMap* cost, int count) {
  for (const int money : {Property::Magicka, Property::Gold, Property::Diamonds})
    if (const double price = wholeValue(cost, money)) addTo(city, money, -price * count);
}

std::map<int, int> missingResources(const PropertyMap& city, const PropertyMap* cost) {
  std::map<int, int> missing;
  for (const int money : {Property::Magicka, Property::Gold}) {
    const int price = wholeValue(cost, money);
    if (wholeValue(&city, money) < price) missing[money] = price;
  }
  return missing;
}

std::vector<BuildKey> unmetNeeds(const PropertyMap& city, const std::vector<std::string>& needs,
                                 const std::function<int(int id)>& levelOf) {
  std::vector<BuildKey> unmet;
  if (needs.size() % 2 != 0) return unmet;
  for (size_t i = 0; i < needs.size(); i += 2) {
    const BuildKey need{StringToInteger(needs[i]), StringToInteger(needs[i + 1])};
    if (need.id == 0) continue;
    const int level =
        need.id == BuildingType::City ? wholeValue(&city, Property::CityLevel) : levelOf(need.id);
    if (level < need.level) unmet.push_back(need);
  }
  return unmet;
}

// Levels

void changeLevel(PropertyMap& city, int id, int level, RelationType relation) {
  std::vector<int> related;
  LocalDataManage::SharedIntance()->isPropertyIDRelateOther(id, related);
  for (const int property : related) {
    const int value = tableValue({id, level}, property);
    if (id == BuildingType::Warehouse && (relation != RelationGained || level == 1)) {
      city[property] = relation == RelationTaken ? kStorageWithoutWarehouse : value;
    } else if (relation == RelationTaken) {
      addTo(city, property, -value);
    } else {
      const int before = relation == RelationGained ? tableValue({id, level - 1}, property) : 0;
      addTo(city, property, value - before);
    }
  }
}

void reachLevel(PropertyMap& city, PropertyMap& lord, int buildType, int level) {
  const auto* table = localData<LocalBuildData>();
  addTo(city, Property::Glory, table->GetAwardValue(level, Property::Glory));
  addTo(lord, Property::Experience, table->GetAwardValue(level, Property::Experience));
  changeLevel(city, buildType, level, RelationGained);
}

int gloryOf(int level) {
  int glory = 0;
  for (; level > 0; --level) glory += localData<LocalBuildData>()->GetAwardValue(level, Property::Glory);
  return glory;
}

int wallEndurance(const PropertyMap& city, int wallLevel) {
  const double endurance = tableValue({BuildingType::Wall, wallLevel}, Property::WallEnduranceBonus);
  return int(std::ceil(endurance * 10000 * (exactValue(&city, Property::WallEnduranceBonus) + 100) / 100));
}

int soundGlory(const PropertyMap& city) {
  return std::max(wholeValue(&city, Property::Glory) - wholeValue(&city, Property::DamagedGlory), 0);
}

CityUpgrade cityUpgrade(const PropertyMap& city, const PropertyMap& lord, int headquartersLevel) {
  const int level = wholeValue(&city, Property::CityLevel);
  const BuildKey next{BuildingType::City, level + 1};
  if (level >= localData<LocalBuildData>()->GetBuildLimitProperty(BuildingType::City, Property::HighestLevel))
    return CityIsHighest;
  if (soundGlory(city) < tableValue(next, Property::Glory)) return CityNeedsGlory;
  if (wholeValue(&lord, Property::LordLevel) < tableValue(next, Property::LordLevel)) return CityNeedsLord;
  if (headquartersLevel < tableValue(next, Property::Requirement)) return CityNeedsHeadquarters;
  return CityMayRise;
}

void lowerCityLevel(PropertyMap& city) {
  const int level = wholeValue(&city, Property::CityLevel), glory = soundGlory(city);
  int supported = level;
  while (supported > 1 && glory < tableValue({BuildingType::City, supported}, Property::Glory)) --supported;
  if (supported != level) city[Property::CityLevel] = supported;
}

// Growth

void passMinutes(int minutes, PropertyMap& city, const PropertyMap& lord, std::map<int, GrowStruct>& stores,
                 Bonus bonus, int wallEndurance, bool gloryRecovers) {
  if (minutes <= 0 || wholeValue(&city, Property::CityState) == Exiled) return;

  double& recruits = city[Property::Recruits];
  const double arrived = exactValue(&city, Property::RecruitsPerHour) / 60 * (bonus.recruits + 100) / 100;
  recruits = std::min<double>(recruits + minutes * arrived, wholeValue(&city, Property::RecruitCap));

  // Nothing is produced in a minute that leaves glory damaged.
  int damaged = wholeValue(&city, Property::DamagedGlory), productive = minutes;
  const double recovered = gloryRecovers ? (wholeValue(&city, Property::GloryRecovery) + 100) / 100.0 : 0;
  while (damaged > 0 && productive > 0) {
    damaged = std::max(int(damaged - recovered), 0);
    if (damaged > 0) --productive;
  }
  city[Property::DamagedGlory] = damaged;

  const double storage = wholeValue(&city, Property::StorageCap);
  for (const int money : {Property::Magicka, Property::Gold}) city[money] = std::min(city[money], storage);

  const double talent = 1 + wholeValue(&lord, Property::Intelligence) * kProductionPerPoint / 100;
  const double production = talent * (bonus.production + 100) / 100;
  for (auto& [serial, store] : stores) {
    const double produced = double(productive) * store.perHour / 60.0 * production;
    store.stored = float(std::min<double>(store.stored + produced, store.capacity));
  }

  double& endurance = city[Property::WallEndurance];
  endurance = std::min(endurance + double(minutes) * wallEndurance * 0.015, double(wallEndurance));
}

void growActionPoints(int times, PropertyMap& lord) {
  if (times <= 0) return;
  constexpr int kTimesForAPoint = 720;
  double& points = lord[Property::ActionPoints];
  points = std::min(points + double(times) / kTimesForAPoint, exactValue(&lord, Property::ActionPointCap));
}

void collect(PropertyMap& city, int money, GrowStruct& store) {
  city[money] = std::min<double>(city[money] + store.stored, wholeValue(&city, Property::StorageCap));
  store.stored = 0;
}

}  // namespace CityRules
