#include <functional>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/TechnicData/LocalTechnicData.h"
#include "GameClass/SubModule/BuildingDataModule/CityBuildingNetModule.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/MilitaryModule/BarbackNetModule.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameClass/SubModule/MilitaryModule/PlayMilitaryRelation.h"
#include "GameLayer/LayerModule/BarracksLayer/CityWallGarrisonLayer.h"
#include "GameLayer/LayerModule/BarracksLayer/MakeSoldiersLayer.h"
#include "GameLayer/LayerModule/DetailsLayer/MakeSoldiersDetailsLayer.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "GameLayer/LayerModule/TechnicLayer/TechnicLayer.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"
#include "tests/tour/GameTour.h"

using namespace eng;

// A barracks, a guard tower and an academy of level 5; three classes are researched, one of them to the top.
static const std::string kWorld = R"({"newPlayer": {
  "city": {"5251": 60, "5202": 900, "5115": 700},
  "buildings": [{"serial": 1, "type": 1001, "x": 12, "y": 12, "level": 5},
                {"serial": 2, "type": 1002, "x": 4, "y": 24, "level": 1},
                {"serial": 3, "type": 1004, "x": 8, "y": 8, "level": 5},
                {"serial": 4, "type": 1007, "x": 16, "y": 8, "level": 5},
                {"serial": 5, "type": 1008, "x": 8, "y": 16, "level": 2}],
  "research": {"5101": 3, "5102": 10, "5104": 1},
  "troops": {"5101": {"home": 120, "wall": 40}, "5102": {"home": 30}}}})";

TEST_P(GameTour, ALostAnswerIsPaidOnceOrNotAtAll) {
  order("world", kWorld);
  order("world", R"({"newPlayer": {"city": {"5001": 20000, "5020": 0}, "effects": []},
                     "players": {"1000099": {"name": "老仇人", "city": {"5020": 0}}}})");
  enterCity();
  const auto soldiers = [](ArmsType type) {
    return playerData<MilitaryAffairsManager>()->GetArmsCountByClass(5101, type);
  };
  const auto magicka = [] { return playerData<PlayerSceneData>()->GetModuleProperty(Property::Magicka); };
  const auto price = [](int level) {
    const PrimaryKey next{5101, ArmyRules::kSoldierResearch, level};
    return localData<LocalTechnicData>()->GetGraduateSingleProperty(next, Property::Magicka);
  };
  struct Case {
    const char* name;
    int magicka;
    std::function<void()> ask;
    std::function<int()> times;
  };
  const Case cases[] = {
      {"training", 100 * ArmyRules::trainingPrice(5101, 3).magicka,
       [] {
         netModule<BarbackNetModule>()->PromoteArmslevelcount({{5101, 100}});
       },
       [&] { return (soldiers(ArmsAtHome) - 120) / 100; }},
      {"garrison", 0,
       [] {
         netModule<BarbackNetModule>()->Garrison({{5101, 70}});
       },
       [&] { return soldiers(ArmsOnWall) == 70; }},
      {"research", price(4),
       [] {
         netModule<CityBuildingNetModule>()->StudyTechnic({5101, ArmyRules::kSoldierResearch});
       },
       [] { return playerData<PlayerSceneData>()->GetBuildTimeByTag(TimeTechnic) != nullptr; }},
      {"war", 0, [] { netModule<BarbackNetModule>()->CTS_DeclareWar(1000099); },
       [this] {
         netModule<BarbackNetModule>()->CTS_RequestAllBattleRelationList(2);
         return waitFor([] { return playerData<PlayMilitaryRelation>()->GetBeginBattleCount() == 1; }, 5);
       }},
  };
  for (const Case& lost : cases) {
    run(1);  // nothing else is on its way
    const double before = magicka();
    const Weak<ObliqueMap> city = any<ObliqueMap>();
    order("misbehave?cut=0&times=1");
    lost.ask();
    ASSERT_TRUE(waitFor([&] { return !city && any<ObliqueMap>(); }, 20)) << lost.name;
    skipNetSeconds(60);  // or it looks like somebody else who plays with the account
    const int times = lost.times();
    EXPECT_LE(times, 1) << lost.name;
    EXPECT_NEAR(magicka(), before - times * lost.magicka, 50) << lost.name;
  }
}

TEST_P(GameLook, Barracks) {
  order("world", kWorld);
  enterCity();
  auto* barracks = MakeSoldiersLayer::createWithBuilding(3);
  barracks->open();
  run(1);
  picture("barracks");
  barracks->close();
  MakeSoldiersDetailsLayer::createWithSoldier(5102, false)->open();
  run(1);
  picture("soldier_top");
  tap(named("close"));
  run(1);
  auto* academy = TechnicLayer::createWithBuilding(4);
  academy->open();
  run(1);
  picture("academy");
  MakeSoldiersDetailsLayer::createWithSoldier(5103, true)->open();
  run(1);
  picture("soldier_research");
  tap(named("close"));
  run(1);
  academy->close();
  CityWallGarrisonLayer::createWithBuilding(5)->open();
  run(1);
  picture("garrison");
  tap(showing("确定"));
  see("城防驻军未改变");
}
