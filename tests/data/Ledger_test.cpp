/*
 * Checks the one place through which quests spend, credit and measure the player's resources,
 * whichever module holds them. Gold and glory lie with the city, action points and peerage with
 * the lord, goods in the bag and soldiers with the military module. Each test sets values in those
 * modules directly, goes through the ledger and compares what it answers or what the modules hold
 * afterwards.
 */
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameClass/SubModule/QuestModule/TaskDataProvideModule.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "tests/data/StaticTables.h"
#include "tests/support/TargetCases.h"

namespace {

class Ledger : public StaticTables {
 protected:
  Ledger() {
    pack("packed/csv.zip", {{"L_PeerageInfo", "0,100\n1,300\n"}});
    load();
    GeneralDataManage::sharedInstance()->InitModule();
    // Sets up city 0 without buildings, to which a later test adds its own.
    city().InitPlayerCityInfo(0, {});
  }
  ~Ledger() override { GeneralDataManage::destroyInstance(); }

  PlayerSceneData& city() { return *playerData<PlayerSceneData>(); }

  TaskDataProvideModule ledger_;
};

}  // namespace

TEST_F(Ledger, PaysWhatThereIs) {
  city().SetModuleProperty(OperateSet, Property::Gold, 500);
  city().SetModuleProperty(OperateSet, Property::Recruits, 500);
  playerData<LordDataManage>()->SetModuleProperty(OperateSet, Property::ActionPoints, 3.5);
  // The cases run in order on the same stock. 600 is more than the 500 gold held; -300 is taken as
  // 300 and leaves 200, which the next case uses up. Recruits are refused although 500 are there.
  // INT_MIN has no positive counterpart in an int and is refused.
  const struct {
    int property, amount;
    bool paid;
  } cases[] = {{Property::Gold, 600, false},       {Property::Gold, -300, true},
               {Property::Gold, 200, true},        {Property::Recruits, 1, false},
               {Property::ActionPoints, 4, false}, {Property::ActionPoints, 3, true},
               {Property::Diamonds, 1, false},     {Property::Gold, INT_MIN, false}};
  for (const auto& it : cases)
    EXPECT_EQ(ledger_.UseResource(it.property, it.amount), it.paid) << it.property << " " << it.amount;
  EXPECT_EQ(ledger_.GetResourceCount(Property::Gold), 0);
  // Fractions are kept: 3.5 doesn't pay 4, but paying 3 leaves 0.5.
  EXPECT_EQ(playerData<LordDataManage>()->GetModuleProperty(Property::ActionPoints), 0.5);
}

TEST_F(Ledger, CreditsGoldAsFarAsTheStoreTakesIt) {
  // With a cap of 10000, 9500 + 1000 loses 500. Gold already above the cap comes down to it when
  // more is credited.
  const struct {
    int held, amount, left;
  } cases[] = {{9500, 1000, 10000}, {10500, 1000, 10000}, {100, 50, 150}};
  city().SetModuleProperty(OperateSet, Property::StorageCap, 10000);
  for (const auto& it : cases) {
    city().SetModuleProperty(OperateSet, Property::Gold, it.held);
    ledger_.ObtainResource(Property::Gold, it.amount);
    EXPECT_EQ(ledger_.GetResourceCount(Property::Gold), it.left) << it.held;
  }
  // The cap is one for stored goods and doesn't hold for diamonds, so five times as many are
  // credited in full.
  ledger_.ObtainResource(Property::Diamonds, 50000);
  EXPECT_EQ(ledger_.GetResourceCount(Property::Diamonds), 50000);
  ledger_.ObtainResource(20102, 2);
  EXPECT_EQ(playerData<StorageDataManage>()->GetGoodCount(20102), 2);
  // 200 points are more than the 100 of the table's first row, so crediting them also raises the
  // peerage to 1.
  ledger_.ObtainResource(Property::PeeragePoints, 200);
  EXPECT_EQ(playerData<LordDataManage>()->GetModuleProperty(Property::Peerage), 1);
}

TEST_F(Ledger, TellsHowFarTargetsAre) {
  playerData<LordDataManage>()->SetModuleProperty(OperateSet, Property::LordLevel, 7);
  playerData<StorageDataManage>()->AddGood(20102, 2);
  // 5101 is given different amounts at home and on the wall, and the same id also appears in
  // research and in running work, so a mix-up of target kinds would show.
  playerData<MilitaryAffairsManager>()->AddArmsPower(5101, 9, ArmsAtHome, OperateSet);
  playerData<MilitaryAffairsManager>()->AddArmsPower(5101, 4, ArmsOnWall, OperateSet);
  city().SetModuleProperty(OperateSet, Property::Glory, 11);
  city().SetTechnicInfoList({5101, 11101}, {3});
  // Two buildings of one type at levels 2 and 5, so counting them and taking their highest level
  // give different answers.
  city().AddCityBuild(0, {1, 0, 0, 1006, 2, 0});
  city().AddCityBuild(0, {2, 0, 0, 1006, 5, 0});
  city().AddBuildTimeList({TimeBuilding, 1006, 0, 1, 0, 0, {}, 60});
  city().AddBuildTimeList({TimeTechnic, 5101, 11101, 0, 0, 0, {}, 60});
  // The expected values come from the shared table and match the state set above; changing one
  // means changing the other.
  for (const TargetCase& it : kTargetCases)
    EXPECT_EQ(ledger_.GetPropertyValue(it.kind, it.id, it.sub), it.value) << it.kind << " " << it.id;
}
