/*
 * Checks how the strength of an army is worked out and how its numbers of soldiers change. The
 * fixture packs a small table of soldier classes, registers the player's modules and gives the
 * lord and the research fixed values; the tests then ask the military module for single soldiers,
 * for whole selections and for the room left for training.
 */
#include <gmock/gmock.h>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "tests/data/StaticTables.h"

using testing::Pair;
using testing::UnorderedElementsAre;

namespace {

/// The first class is researched to level 2, the second isn't. The lord has 10 attack.
class Army : public StaticTables {
 protected:
  Army() {
    // Level 1 of 5101 has 30 attack and level 2 has 40, so a result shows which level was used.
    pack("packed/csv.zip",
         {{"L_ArmyProperty", "1,5101,0,30,5,20,2,1\n2,5101,0,40,6,20,2,1\n1,5102,0,90,9,9,9,2\n"}});
    load();
    auto* data = GeneralDataManage::sharedInstance();
    for (BaseManager* module : std::initializer_list<BaseManager*>{new PlayerSceneData, new LordDataManage,
                                                                   new MilitaryAffairsManager})
      data->addManager(module);
    playerData<PlayerSceneData>()->SetTechnicInfoList({5101, ArmyRules::kSoldierResearch}, {2});
    playerData<LordDataManage>()->SetModuleProperty(OperateSet, Property::Attack, 10);
  }
  // The modules hang on a shared instance, which must go before the next test registers its own.
  ~Army() override { GeneralDataManage::destroyInstance(); }

  MilitaryAffairsManager& army() { return *playerData<MilitaryAffairsManager>(); }
};

}  // namespace

TEST_F(Army, IsWorthItsSoldiersWithLordAndBonus) {
  army().SetModuleProperty(OperateSet, Property::ArmyAttack, 10);
  // 40 from level 2 and 10 from the lord make 50, and the bonus of 10 percent makes 55.
  EXPECT_EQ(army().AllPowerTogether(Property::Attack, 5101), 55);
  EXPECT_EQ(army().AllPowerTogether(Property::Attack, 5102), 0) << "not researched";
  // The hundred soldiers of 5102 add nothing, as that class isn't researched. Three of 5101 give 3
  // * 60.5 = 181.5 attack, cut to 181; cutting each soldier first would give 180.
  EXPECT_THAT(
      army().GetChooseArmsPower({{5101, 3}, {5102, 100}}),
      UnorderedElementsAre(Pair(Property::Attack, 181), Pair(Property::Defence, 18), Pair(Property::Life, 60),
                           Pair(Property::Stamina, 6), Pair(Property::RecruitsPerSoldier, 3)));
  EXPECT_THAT(army().GetChooseArmsPower({}), testing::SizeIs(5));
  // The sum is far above what 32 bits hold, so it must not pass through an int.
  EXPECT_EQ(army().GetChooseArmsPower({{5101, 100'000'000}})[Property::Attack], 6'050'000'000);
}

TEST_F(Army, ComesHomeWholeWhateverWasTrainedMeanwhile) {
  army().InitPlayerArms(5101, 20, ArmsAtHome);
  // A second start value for the same class is ignored: 20 stay, which leaves 50 - 20 = 30 places.
  army().InitPlayerArms(5101, 99, ArmsAtHome);
  EXPECT_EQ(ArmyRules::trainingRoom(army().getArmyList(), 50), 30);
  army().AddArmsPower(5101, 30, ArmsAtHome, OperateAdd);
  // The limit of 50 holds back training, not soldiers coming home: 20 + 30 + 40 = 90, and the room
  // is then 0 rather than -40.
  army().AddArmsPower(5101, 40, ArmsAtHome, OperateAdd);  // from a march
  EXPECT_EQ(army().GetArmsCountByType(ArmsAtHome), 90);
  EXPECT_EQ(ArmyRules::trainingRoom(army().getArmyList(), 50), 0);

  // Losses beyond the number held end at 0, and a place that never had the class also answers 0.
  army().AddArmsPower(5101, -500, ArmsAtHome, OperateAdd);
  EXPECT_EQ(army().GetArmsCountByClass(5101, ArmsAtHome), 0);
  EXPECT_EQ(army().GetArmsCountByClass(5101, ArmsOnWall), 0);
}
