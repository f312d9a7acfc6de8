#include <nlohmann/json.hpp>

#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/BuildingDataModule/PropertyTimerData.h"
#include "GameClass/SubModule/BusinessModule/BusinessData.h"
#include "GameClass/SubModule/GuideModule/GuideModule.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "tests/tour/GameTour.h"

using nlohmann::json;

TEST_P(GameTour, ACityWithEverythingComesBackLessTheTimeThatHasPassed) {
  enterCity();
  const int player = GeneralDataManage::sharedInstance()->GetPlayID();
  const time_t now = time(nullptr);
  const auto work = [now](TimeType type, int id, int serial, int count) {
    return json{{"type", type},   {"id", id},     {"serial", serial},
                {"count", count}, {"begin", now}, {"seconds", 3600}};
  };
  const json everything = {
      {"buildings",
       {{{"serial", 1}, {"type", 1001}, {"x", 12}, {"y", 12}, {"level", 5}},
        {{"serial", 2}, {"type", 1002}, {"x", 4}, {"y", 24}, {"level", 3}},
        {{"serial", 3}, {"type", 1006}, {"x", 8}, {"y", 8}, {"level", 2}, {"stored", 1000}},
        {{"serial", 4}, {"type", 1005}, {"x", 16}, {"y", 8}, {"level", 2}}}},
      {"works",
       {work(TimeBuilding, 0, 4, 0), work(TimeTechnic, 5101, 0, 0),
        work(TimeWallDefence, Property::Traps, 0, 5)}},
      {"research", {{"5101", 3}}},
      {"troops", {{"5101", {{"home", 50}, {"wall", 20}}}}},
      {"goods", {{"20102", 7}}},
      {"equipment", {{{"id", 67001}, {"level", 2}, {"owner", player}, {"slot", 7}, {"gems", {{1, 21012}}}}}},
      {"effects",
       {{{"goods", 22002},
         {"properties", {Property::CityState}},
         {"during", 2},
         {"begin", now - 1800},
         {"seconds", 3600}}}},
      {"caravan", {{"name", "C"}, {"players", {player}}, {"end", now + 3600}}},
      {"tutorialStep", 1000}};
  order("world", json{{"players", {{std::to_string(player), everything}}}}.dump());

  for (const int passed : {0, 600}) {
    if (passed) skip(passed);
    restart();
    enterCity();
    constexpr int kSoon = 120;  // how long the test itself may take
    auto* city = playerData<PlayerSceneData>();
    EXPECT_EQ(city->GetBuildLevel(BuildingType::Wall), 3);
    for (const TimeStruct* it :
         {city->GetBuildTimeByTag(TimeBuilding, 0, 4), city->GetBuildTimeByTag(TimeTechnic),
          city->GetBuildTimeByTag(TimeWallDefence)}) {
      ASSERT_TRUE(it);
      EXPECT_NEAR(it->seconds, 3600 - passed, kSoon) << it->type;
    }
    EXPECT_NEAR(city->getAllBuildGrow()[3].stored, 1000 + passed / 6., 20) << "600 an hour";
    EXPECT_EQ(city->GetTechnicInfoLevel({5101, 11101}), 3);
    auto* army = playerData<MilitaryAffairsManager>();
    EXPECT_EQ(army->GetArmsCountByClass(5101, ArmsAtHome), 50);
    EXPECT_EQ(army->GetArmsCountByClass(5101, ArmsOnWall), 20);
    auto* bag = playerData<StorageDataManage>();
    EXPECT_EQ(bag->GetGoodCount(20102), 7);
    ASSERT_TRUE(bag->GetLordEquipList().contains(7));
    EXPECT_EQ(bag->GetLordEquipList()[7]->GetGemID(1), 21012);
    const PropertyTimeStruct* truce = playerData<PropertyTimerData>()->GetTimerStruct(22002);
    ASSERT_TRUE(truce);
    EXPECT_NEAR(truce->seconds, 1800 - passed, kSoon);
    EXPECT_EQ(city->GetModuleProperty(Property::CityState), 2);
    EXPECT_FALSE(playerData<LordDataManage>()->GetModuleStringProperty(Property::Name).empty());
    ASSERT_TRUE(playerData<BusinessData>()->isBusinessing());
    EXPECT_NEAR(playerData<BusinessData>()->GetBusinessInfo()->secondsLeft, 3600 - passed, kSoon);
    EXPECT_EQ(controlModule<GuideModule>()->getStep(), 1000);
  }
}
