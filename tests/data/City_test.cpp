/*
 * Checks the rules of a city: its work queue, building levels and prices, glory, growth by the
 * minute, collecting and effects that last for a time. The fixture packs small tables, registers
 * the city's and the effects' modules and sets the game clock to noon, so results that depend on
 * time are fixed. The tests write values straight into the city's property map, call the module or
 * the plain rule functions and read the map again.
 */
#include <gmock/gmock.h>

#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/BuildingDataModule/PropertyTimerData.h"
#include "tests/data/StaticTables.h"

using testing::ElementsAre;
using testing::Pair;

namespace {

/// A city whose time is noon.
class City : public StaticTables {
 protected:
  City() {
    pack("packed/csv.zip",
         {{"L_BuildList", "1000,5,1\n1006,10,2\n"},
          {"L_Build_1000", "1,0,0,1,1\n2,50,0,1,1\n3,70,0,2,1\n4,75,0,3,2\n5,80,0,3,3\n"},
          {"L_Build_1002", "1,2,4,140,240,1300,0\n"},
          {"L_Build_1004", "1,20,200,30,0,250,\"4,1000,5,1001,3\"\n2,30,320,180,0,1000,0\n"},
          {"L_Build_1005", "1,30000,30,300,0,0\n2,45000,180,1200,0,0\n"},
          {"L_Build_1006", "1,3600,3000,600,200,50,0\n2,7200,6000,600,200,50,0\n"},
          {"L_BuildLevelGlory", "1,10,5\n2,20,7\n3,30,9\n"},
          {"L_CityDefenceProperty", "5108,12,10,20,15,1\n"},
          {"L_PropertyInfo", "22000,1|5020,1,0,60,0\n"},
          {"L_GameIDProperty", "\"1,1004\",\"2,5251,5202\"\n\"1,1005\",\"1,5204\"\n"}});
    load();
    auto* data = GeneralDataManage::sharedInstance();
    data->addManager(new PlayerSceneData());
    data->addManager(new PropertyTimerData());
    CGamePlayer::SharedIntance()->SetCurGameTime("2013-05-01 12:00:00");
  }
  // Both the player with his clock and the modules are shared instances, so they are removed
  // before the next test builds its own.
  ~City() override {
    CGamePlayer::DestoryIntance();
    GeneralDataManage::destroyInstance();
  }

  PlayerSceneData& city() { return *playerData<PlayerSceneData>(); }
  PropertyMap& values() { return city().GetModuleDoubleProList(); }
  PropertyTimerData& effects() { return *playerData<PropertyTimerData>(); }
  // Cuts the stored double to a whole number, so 15.9 would read as 15.
  int value(int property) { return int(city().GetModuleProperty(property)); }
};

TEST_F(City, WorkTakesWhatIsLeftOfItsTime) {
  // A start 30 seconds before noon leaves 70 of 100. A start in the future counts as no time
  // passed, and one long ago leaves 0, not a negative rest.
  for (const auto& [time, left] :
       {std::pair{"2013-05-01 11:59:30", 70}, {"2013-05-01 12:10:00", 100}, {"2013-04-01 12:00:00", 0}}) {
    city().AddBuildTimeList({.time = time, .seconds = 100});
    EXPECT_EQ(city().GetBuildTime(0)->seconds, left) << time;
    // Removed each time, so that index 0 is the next case's work.
    city().RemoveBuildTime(city().GetBuildTime(0));
  }
}

TEST_F(City, OnlyBuildingsTakePlacesOfTheQueue) {
  // The city has two places, so two works fill them; the 1 passed in the first call adds the place
  // that makes room.
  values()[Property::BuildQueue] = 2;
  for (const TimeType type : {TimeBuilding, TimeTechnic, TimeWallDefence}) city().AddBuildTimeList({type});
  EXPECT_EQ(city().GetCurBuildingCount(), 1);
  EXPECT_TRUE(CityRules::queueHasRoom(values(), 1, 2));
  EXPECT_FALSE(CityRules::queueHasRoom(values(), 0, 2));
}

TEST_F(City, WorkIsQuickerWithBonuses) {
  values() = {{Property::BuildSpeed, 10}, {Property::WallDefenceSpeed, 20}};
  // The speed bonuses are added and then divide the time: 600 / (1 + 0.10 + 0.10) = 500.
  EXPECT_EQ(CityRules::buildSeconds(values(), 10, {BuildingType::GoldMine, 1}), 500);
  // Three traps of 12 seconds take 36, and 36 / 1.2 = 30.
  EXPECT_EQ(CityRules::defenceSeconds(values(), Property::Traps, 3), 30);
  // A bonus of -100 percent would make the divisor 0, so the result must still be a usable time
  // above 0.
  values() = {{Property::BuildSpeed, -100}};  // a damaged value
  EXPECT_GT(CityRules::buildSeconds(values(), 0, {BuildingType::GoldMine, 1}), 0);
}

TEST_F(City, LevelsChangeTheCitysValues) {
  using namespace CityRules;
  // Applies one change and returns both caps. The calls below build on each other, so their order
  // matters.
  const auto after = [&](int type, int level, RelationType relation) {
    city().RelatePropertyModify(type, level, relation);
    return std::pair(value(Property::StorageCap), value(Property::RecruitCap));
  };
  // The capacity a city has without a warehouse. The first level replaces it, so the result is
  // 30000 and not 50000.
  values()[Property::StorageCap] = 20000;
  EXPECT_THAT(after(BuildingType::Warehouse, 1, RelationGained), Pair(30000, 0))
      << "in place of the free one";
  EXPECT_THAT(after(BuildingType::Warehouse, 2, RelationGained), Pair(45000, 0));
  // A loaded building brings the full value of its level, 200 here and 320 for the second
  // barracks, which makes 520.
  EXPECT_THAT(after(BuildingType::Barracks, 1, RelationLoaded), Pair(45000, 200));
  EXPECT_THAT(after(BuildingType::Barracks, 2, RelationLoaded), Pair(45000, 520)) << "a second one";
  // A gained level brings just the difference to the level before: 320 - 200 = 120, so 520 becomes
  // 640.
  EXPECT_THAT(after(BuildingType::Barracks, 2, RelationGained), Pair(45000, 640));
  EXPECT_THAT(after(BuildingType::Barracks, 2, RelationTaken), Pair(45000, 320));
  // Losing the warehouse gives back the free 20000 instead of leaving 0.
  EXPECT_THAT(after(BuildingType::Warehouse, 2, RelationTaken), Pair(20000, 320));
}

TEST_F(City, ALevelNeedsOthersAndItsPrice) {
  // One short in both respects: the barracks ask for city level 5 and 250 gold. The headquarters
  // at level 3 are enough and so don't appear among the unmet levels.
  values() = {{Property::CityLevel, 4}, {Property::Gold, 249}};
  city().InitPlayerCityInfo(0, {{1, {1, 0, 0, BuildingType::Headquarters, 3}}});
  bool single;
  PlayerSceneData::Unmet levels;
  PlayerSceneData::Missing resources;
  EXPECT_FALSE(city().EnableBuild({BuildingType::Barracks, 1}, single, levels, resources));
  EXPECT_THAT(levels, ElementsAre(BuildKey{BuildingType::City, 5}));
  // The list names the whole price of 250, not the 1 gold that is lacking.
  EXPECT_THAT(resources, ElementsAre(Pair(Property::Gold, 250)));

  values() = {{Property::Gold, 1000}, {Property::Magicka, 150}};
  // The mine costs 50 gold and 200 magicka, of which only 150 are there.
  city().ConsumePlayerRes(BuildKey{BuildingType::GoldMine, 1});
  EXPECT_EQ(value(Property::Gold), 950);
  EXPECT_EQ(value(Property::Magicka), 0) << "never less";

  for (const int serial : {2, 3}) {
    EXPECT_TRUE(city().EnableBuild({BuildingType::GoldMine, 2}, single, levels, resources) || !single);
    city().AddCityBuild(0, {serial, 0, 0, BuildingType::GoldMine, 1});
  }
  // With two mines standing the limit of 2 from L_BuildList is reached, and single reports it.
  city().EnableBuild({BuildingType::GoldMine, 1}, single, levels, resources);
  EXPECT_TRUE(single) << "two are allowed";
}

TEST_F(City, GloryCarriesTheCitysLevel) {
  using namespace CityRules;
  const PropertyMap lord = {{Property::LordLevel, 2}};
  values() = {{Property::CityLevel, 5}, {Property::Glory, 100}, {Property::DamagedGlory, 30}};
  // Damage counts against glory: 100 - 30 = 70 carries level 3, which needs 70, but not level 4,
  // which needs 75.
  lowerCityLevel(values());
  EXPECT_EQ(value(Property::CityLevel), 3);
  EXPECT_EQ(cityUpgrade(values(), lord, 3), CityNeedsGlory);
  values()[Property::DamagedGlory] = 0;
  // The last argument is the level of the headquarters. Level 4 asks for 3 there and for a lord of
  // level 2, so 2 is too low.
  EXPECT_EQ(cityUpgrade(values(), lord, 2), CityNeedsHeadquarters);
  EXPECT_EQ(cityUpgrade(values(), lord, 3), CityMayRise);
  values()[Property::CityLevel] = 4;
  // Level 5 asks for a lord of level 3, and this one has 2.
  EXPECT_EQ(cityUpgrade(values(), lord, 3), CityNeedsLord);
  values()[Property::CityLevel] = 5;
  // The table has no row after level 5.
  EXPECT_EQ(cityUpgrade(values(), lord, 3), CityIsHighest);

  // Glory less damage is -100 here, which carries no level, and stepping down one by one from a
  // billion must still stop at 1 or above.
  values() = {{Property::CityLevel, 1e9}, {Property::Glory, 100}, {Property::DamagedGlory, 200}};
  lowerCityLevel(values());  // comes to an end, however damaged the values are
  EXPECT_GE(value(Property::CityLevel), 1);
}

TEST_F(City, GrowsEachMinute) {
  const PropertyMap lord = {{Property::Intelligence, 500}};
  // The store of building 7 makes 3600 an hour, is empty and holds 100.
  std::map<int, GrowStruct> stores = {{7, {7, 3600, 0, 100}}};
  const auto minute = [&](int vip) { CityRules::passMinutes(1, values(), lord, stores, {vip}, 1000); };
  values() = {{Property::RecruitsPerHour, 600}, {Property::RecruitCap, 30},   {Property::DamagedGlory, 2},
              {Property::GloryRecovery, 50},    {Property::StorageCap, 5000}, {Property::Gold, 6000}};
  minute(50);
  // 600 an hour are 10 a minute, and the bonus of 50 percent makes 15.
  EXPECT_EQ(value(Property::Recruits), 15);
  EXPECT_EQ(value(Property::DamagedGlory), 0);
  // Gold above the storage cap is cut down to it, not merely kept from growing.
  EXPECT_EQ(value(Property::Gold), 5000);
  EXPECT_EQ(value(Property::WallEndurance), 15);
  // 3600 an hour are 60 a minute, and the lord's intelligence of 500 makes them 66. The damage of
  // 2 is repaired within this minute and doesn't stop the store.
  EXPECT_NEAR(stores[7].stored, 66, 0.001);
  minute(50);
  // 15 + 15 just reaches the cap of 30, while the store would come to 132 and stops at 100.
  EXPECT_EQ(value(Property::Recruits), 30);
  EXPECT_EQ(stores[7].stored, 100) << "it is full";
  stores[7].stored = 0;
  // Ten points of damage outlast the minute, so nothing is produced in it.
  values()[Property::DamagedGlory] = 10;
  minute(0);
  EXPECT_EQ(stores[7].stored, 0) << "the people repair";
  values()[Property::DamagedGlory] = 0;
  values()[Property::CityState] = 3;
  minute(0);
  EXPECT_EQ(stores[7].stored, 0) << "in exile";

  // A long absence may be caught up in one call. This compares 1000 minutes at once with 1000
  // single ones from the same start, with caps too high to hide a difference: 996 * 66 = 65736
  // stays below 100000.
  const PropertyMap start = {{Property::RecruitsPerHour, 600},
                             {Property::RecruitCap, 30000},
                             {Property::DamagedGlory, 10},
                             {Property::GloryRecovery, 50}};
  stores[7].capacity = 100000;
  // Copied before either run, so both begin with the same empty store.
  auto atOnce = stores;
  PropertyMap city = start;
  CityRules::passMinutes(1000, city, lord, atOnce, {}, 20000);
  values() = start;
  for (int i = 0; i < 1000; ++i) CityRules::passMinutes(1, values(), lord, stores, {}, 20000);
  EXPECT_NEAR(stores[7].stored, 996 * 66, 10) << "four minutes of repair";
  EXPECT_NEAR(atOnce[7].stored, stores[7].stored, 10);
  for (const auto& [property, amount] : city) EXPECT_NEAR(amount, value(property), 0.01) << property;
}

TEST_F(City, CollectsWhatTheStorageTakes) {
  values() = {{Property::Gold, 19800}, {Property::StorageCap, 20000}};
  const BuildStruct mine{7, 0, 0, BuildingType::GoldMine, 1};
  city().addBuildToGrow(mine);
  city().getAllBuildGrow()[7].stored = 500;
  city().updateBuildGrowInfo({7, 0, 0, BuildingType::GoldMine, 2});
  EXPECT_EQ(city().getAllBuildGrow()[7].stored, 500) << "a new level keeps what is there";
  EXPECT_EQ(city().getAllBuildGrow()[7].perHour, 7200);
  // There is room for 200 of the 500, yet the store is emptied, so the other 300 are lost.
  city().pickupResource(mine);
  EXPECT_EQ(value(Property::Gold), 20000);
  EXPECT_EQ(city().getAllBuildGrow()[7].stored, 0);
}

TEST_F(City, GoodsWorkForATime) {
  // Started 4 seconds before noon for 6 seconds, so 2 seconds are left when it is added.
  const PropertyTimeStruct truce{.goodsID = 22002,
                                 .properties = {Property::CityState},
                                 .during = 2,
                                 .afterwards = 0,
                                 .time = "2013-05-01 11:59:56",
                                 .seconds = 6};
  effects().AddTimerList(truce);
  effects().AddTimerList({.goodsID = 22101,
                          .target = 3,
                          .properties = {Property::BuildQueue},
                          .during = 9,
                          .time = "2013-05-01 12:00:00",
                          .seconds = 1});
  EXPECT_EQ(value(Property::CityState), 2);
  EXPECT_EQ(value(Property::BuildQueue), 0) << "an unknown target changes nothing";
  int goods = 0;
  // The goods id comes back through the argument, here and in PropertyInUse.
  EXPECT_TRUE(effects().isUnableBattle(goods));
  EXPECT_EQ(goods, 22002);
  // Asked about 22000, it reports 22002, the goods actually running.
  EXPECT_TRUE(effects().PropertyInUse(22000, goods)) << "both are truces";
  EXPECT_EQ(goods, 22002);

  // Each call passes one second. The first ends the effect on the unknown target, the second ends
  // the truce and sets the city's state to its value for afterwards, 0.
  effects().updateModule(1);
  EXPECT_EQ(effects().GetTimeCount(), 1);
  EXPECT_EQ(value(Property::CityState), 2);
  effects().updateModule(1);
  EXPECT_EQ(effects().GetTimeCount(), 0);
  EXPECT_EQ(value(Property::CityState), 0);

  effects().AddTimerList(truce);
  // Unlike running out, removal leaves the value in place, so it doesn't fall to 0 in between.
  effects().RemoveTimerStruct(22002);
  EXPECT_EQ(value(Property::CityState), 2) << "the next effect takes over";
}

}  // namespace
