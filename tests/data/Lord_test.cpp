/*
 * Checks how a lord rises in level, spends points, wears equipment and holds a rank, and how his
 * bag counts its contents. The fixture packs the tables and registers three modules: the lord, the
 * bag and a plain property store in the city's place. Many changes to the lord also reach the
 * city, so the tests look at both; equipment moves between bag and lord through LordControl.
 */
#include <gmock/gmock.h>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/Rules/LordRules.h"
#include "GameClass/SubModule/LordModule/LordControl.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "tests/data/StaticTables.h"

using testing::ElementsAre;

namespace {

constexpr int kSword = 67001, kBetterSword = 67002;

/// A lord of level 5 with a city and a bag.
class Lord : public StaticTables {
 protected:
  Lord() {
    pack("packed/csv.zip",
         {{"L_CountryClass", "1,4,2,2,2,5\n2,2,4,3,2,5\n"},
          {"L_PeopleInitData",
           "5,300,100,1,500,20\n6,800,140,2,800,21\n7,900,180,2,1100,22\n8,0,200,3,1500,23\n"},
          {"L_PeerageInfo", "0,100\n1,300\n2,800\n"},
          {"L_EquipmentInfo", "67001,5,15,0,0,0,7,12,0,0\n67002,6,30,10,0,0,0,13,0,0\n"},
          {"L_IntensifyObj", "0,6,0,0,0,100\n2,6,10,0,0,90\n3,6,20,0,0,90\n"},
          {"L_GemInfo", "21011,2,5304,10,1\n21013,20,5304,10,1\n21021,3,5305,10,1\n"}});
    load();
    auto* data = GeneralDataManage::sharedInstance();
    // The id a worn piece carries as its owner, which is why 500 returns in the tests below.
    data->SetPlayerID(500);
    data->addManager(new BaseDataProperty(ModuleID::CityScene));
    data->addManager(new LordDataManage());
    data->addManager(new StorageDataManage());
    // Matches the row for level 5 in L_PeopleInitData, so later differences come from the level
    // change alone.
    lord().GetModuleDoubleProList() = {{Property::LordLevel, 5}, {Property::Camp, 1},
                                       {Property::Command, 100}, {Property::TroopCap, 500},
                                       {Property::Marches, 1},   {Property::ActionPointCap, 20}};
  }
  ~Lord() override { GeneralDataManage::destroyInstance(); }

  LordDataManage& lord() { return *playerData<LordDataManage>(); }
  StorageDataManage& bag() { return *playerData<StorageDataManage>(); }
  PropertyMap& city() {
    return GeneralDataManage::sharedInstance()
        ->getManager<BaseDataProperty>(ModuleID::CityScene)
        ->GetModuleDoubleProList();
  }
  // Takes the list by value and turns each id into its amount, so results keep the order of the
  // question.
  std::vector<int> values(std::vector<int> properties) {
    for (int& property : properties) property = int(lord().GetModuleProperty(property));
    return properties;
  }
};

}  // namespace

TEST_F(Lord, RisesByAllLevelsThatHisExperiencePays) {
  // One short of the 300 that level 5 asks for, so nothing may change.
  lord().SetModuleProperty(OperateSet, Property::Experience, 299);
  lord().Update(1);
  EXPECT_THAT(values({Property::LordLevel, Property::Experience}), ElementsAre(5, 299));
  // 300 pays level 6 and 800 pays level 7. The 899 left are one short of the next, and two levels
  // bring 2 * 5 = 10 free points.
  lord().SetModuleProperty(OperateSet, Property::Experience, 300 + 800 + 899);
  lord().Update(1);
  EXPECT_THAT(values({Property::LordLevel, Property::Experience, Property::FreePoints}),
              ElementsAre(7, 899, 10));
  EXPECT_THAT(values({Property::Command, Property::Marches, Property::ActionPointCap}),
              ElementsAre(180, 2, 22));
  // Each point of attack brings four soldiers more.
  EXPECT_THAT(values({Property::Attack, Property::Defence, Property::TroopCap}),
              ElementsAre(8, 4, 1100 + 4 * 8));
  EXPECT_FLOAT_EQ(city()[Property::BuildSpeed], 0.4f * 4);

  // Level 8 has 0 as its experience and no row follows it. That must end the rise instead of being
  // taken as a level that costs nothing.
  lord().SetModuleProperty(OperateSet, Property::Experience, 1e9);
  lord().Update(1);
  EXPECT_EQ(lord().GetModuleProperty(Property::LordLevel), 8) << "nothing is said of the level after it";
}

TEST_F(Lord, GivesPointsAndTakesThemBack) {
  lord().SetModuleProperty(OperateSet, Property::FreePoints, 10);
  lord().AssignPropertyCount(Property::AttackPoints, 3);
  lord().AssignPropertyCount(Property::DefencePoints, 2);
  // 3 and 2 of the 10 points are spent, so 6 are more than the 5 left and the whole request is
  // refused. Attack itself, on the next line, isn't something points can be given to.
  lord().AssignPropertyCount(Property::StaminaPoints, 6);
  lord().AssignPropertyCount(Property::Attack, 1);
  EXPECT_THAT(values({Property::FreePoints, Property::Attack, Property::Defence, Property::Stamina}),
              ElementsAre(5, 3, 2, 0));
  // Two points of defence bring the city 2 each.
  EXPECT_EQ(city()[Property::GarrisonLimit], 4);
  // Gives back the 2 points of defence: 5 + 2 = 7.
  lord().ResetPropertyCount(Property::DefencePoints);
  EXPECT_THAT(values({Property::FreePoints, Property::Defence, Property::DefencePoints}),
              ElementsAre(7, 0, 0));
  // Naming the free points resets every kind, so the 3 from attack come back as well.
  lord().ResetPropertyCount(Property::FreePoints);
  EXPECT_THAT(values({Property::FreePoints, Property::Attack, Property::AttackPoints}),
              ElementsAre(10, 0, 0));
}

TEST_F(Lord, WearsWhatLiesInTheBag) {
  // A copy, compared at the end to show that taking equipment off undoes exactly what putting it
  // on did.
  const PropertyMap lordBefore = lord().GetModuleDoubleProList();
  bag().AddEquipFromNPC(new EquipInfo({kSword, 2, 0, 0, {{1, 21013}}}));
  bag().AddEquipFromID(kBetterSword);
  EquipInfo* sword = bag().GetEquiqInfo(0);
  LordControl control;
  control.AddEquipInfo(7, sword);
  EXPECT_EQ(control.GetEquipInfoByPosOnLord(7), sword);
  EXPECT_EQ(sword->owner, 500);
  // 15 attack with 10 percent for level 2 is 16.5, cut to 16, and the gem adds 20. Command rises
  // by 7.
  EXPECT_THAT(values({Property::Attack, Property::Command}), ElementsAre(16 + 20, 107));

  // The better sword asks for level 6, so the lord is raised first.
  lord().SetModuleProperty(OperateSet, Property::LordLevel, 6);
  control.AddEquipInfo(7, bag().GetEquiqInfo(1));
  // The piece pushed out of the slot goes back to the bag without owner or slot, and its 7 command
  // are gone again.
  EXPECT_EQ(sword->owner + sword->slot, 0);
  EXPECT_THAT(values({Property::Attack, Property::Defence, Property::Command}), ElementsAre(30, 10, 100));

  EXPECT_TRUE(control.RemoveEquipInfo(7));
  EXPECT_FALSE(control.RemoveEquipInfo(7));
  // Puts back the level changed above, which would otherwise differ from the copy.
  lord().SetModuleProperty(OperateSet, Property::LordLevel, 5);
  for (const auto& [property, value] : lord().GetModuleDoubleProList())
    EXPECT_EQ(value, exactValue(&lordBefore, property)) << property;
  for (const auto& [property, value] : city()) EXPECT_EQ(value, 0) << property;
  EXPECT_FALSE(LordRules::canWear(lordBefore, kBetterSword));
}

TEST_F(Lord, ChangesHisTalentAndPeerage) {
  lord().CreateCamp(2);
  EXPECT_THAT(values({Property::Camp, Property::Attack, Property::Defence, Property::Intelligence}),
              ElementsAre(2, 0, 10, 5));
  // The cases use the same lord one after another, so each starts with the rank the one before it
  // left.
  const std::tuple<int, int, int> cases[] = {{0, 0, 0}, {100, 1, 100}, {800, 1, 800}, {900, 2, 800}};
  for (const auto& [points, peerage, left] : cases) {
    lord().SetModuleProperty(OperateSet, Property::PeeragePoints, points);
    lord().ResetPeerageData();
    EXPECT_THAT(values({Property::Peerage, Property::PeeragePoints}), ElementsAre(peerage, left)) << points;
  }
}

TEST_F(Lord, EquipmentIsWorthItsLevelAndGems) {
  Equipment sword{kSword, 2};
  EXPECT_TRUE(sword.AddGem(0, 21013));
  // Refused because socket 0 is taken, because 21011 raises the same property as the gem already
  // set, and because 0 is no gem.
  for (const auto& [socket, gem] : {std::pair(0, 21021), {1, 21011}, {1, 0}})
    EXPECT_FALSE(sword.AddGem(socket, gem));
  EXPECT_TRUE(sword.AddGem(2, 21021));
  // The flag decides whether gems count: 16 without and 36 with them. At level 3 the 15 rise by 20
  // percent to 18, and with the gem that makes 38.
  EXPECT_EQ(sword.GetEquipProperty(Property::Attack, false), 16);
  EXPECT_EQ(sword.GetEquipProperty(Property::Attack, true), 36);
  EXPECT_EQ(sword.GetNextLevelEquipProperty(Property::Attack), 38);
  // The sword has no defence of its own, so this is the gem's 3 alone.
  EXPECT_EQ(sword.GetEquipProperty(Property::Defence, true), 3);
  EXPECT_EQ(sword.SalePrice(), 2);
  EXPECT_EQ((Equipment{kBetterSword}).SalePrice(), 3);
  sword.RemoveGem(0);
  EXPECT_EQ(sword.gems, (std::map<int, int>{{2, 21021}}));
}

TEST_F(Lord, TheBagCountsKindsOfGoodsAndWornPieces) {
  // 180 kinds, 19 worn and 50 loose pieces take 249 places. One more kind makes 250, which is
  // full; the number held of each kind doesn't matter.
  for (int id = 22001; id <= 22180; ++id) bag().AddGood(id, 2);
  for (int slot = 1; slot < 20; ++slot) bag().AddEquipFromNPC(new EquipInfo(kSword, 0, 500, slot));
  for (int i = 0; i < 50; ++i) bag().AddEquipFromID(kSword);
  EXPECT_FALSE(bag().isStorageFull());
  bag().AddGood(21011, 1);
  EXPECT_TRUE(bag().isStorageFull());
  // More of a kind that is already there needs no place, while a new kind does.
  EXPECT_FALSE(bag().isStorageWillFull(21011, 3));
  EXPECT_TRUE(bag().isStorageWillFull(21012, 1));
  EXPECT_THAT(bag().GetGoodListFromClass(PropGem), ElementsAre(21011));
  EXPECT_EQ(bag().GetGoodListFromClass(PropItem).size(), 180);
  // Using 5 of 2 ends at 0, and doing it again changes nothing. The kind then gives its place
  // free.
  bag().UseGood(22001, 5);
  bag().UseGood(22001, 5);
  EXPECT_EQ(bag().GetGoodCount(22001), 0);
  EXPECT_FALSE(bag().isStorageFull());

  // A piece is found by its level, owner and slot. The first call matches the one worn in slot 3;
  // the second asks for level 1, which no piece has, so 69 become 68.
  bag().RemoveEquip({kSword, 0, 500, 3});
  bag().RemoveEquip({kSword, 1});
  EXPECT_EQ(bag().GetAllEquipCount(), 68);
  // Raises one loose piece of level 0, which is then the first in the list of those not worn.
  bag().LevelUpEquip({kSword});
  EXPECT_EQ(bag().GetEquipNotOnLord().front()->level, 1);
}
