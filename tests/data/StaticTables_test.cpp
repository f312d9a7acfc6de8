/*
 * Checks how the static tables are unpacked, parsed and looked up, with expected values that can
 * be traced to rows written here. Tests on the StaticTables fixture pack an archive, call load()
 * and then ask the data classes through localData() or LocalDataManage, often checking the
 * captured log too. The tests of damaged tables and archives show which data survives and what is
 * reported. The plain TESTs at the end do without the fixture and drive one class directly.
 */
#include "tests/data/StaticTables.h"

#include <gmock/gmock.h>

#include <functional>

#include "GameClass/LocalDataModule/AllianceData/LocalAllianceData.h"
#include "GameClass/LocalDataModule/BuildData/LocalBuildData.h"
#include "GameClass/LocalDataModule/CsvParserManager.h"
#include "GameClass/LocalDataModule/EquipData/LocalEquipData.h"
#include "GameClass/LocalDataModule/GoodsData/LocalGoodsData.h"
#include "GameClass/LocalDataModule/LordData/LocalLordData.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"
#include "GameClass/LocalDataModule/MoreMoneyData/LocalMoreMoneyDataManage.h"
#include "GameClass/LocalDataModule/PlayerKillData/LocalPlayerKillData.h"
#include "GameClass/LocalDataModule/RewardData/LocalRewardData.h"
#include "GameClass/LocalDataModule/TechnicData/LocalTechnicData.h"
#include "GameClass/LocalDataModule/VipData/LocalVipData.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

// Most rows hold distinct numbers, so a value read from the wrong column shows up. Some tables
// repeat a key with other values to show which row counts, and some cells are blank or hold lists
// with broken items. Every row must still be well formed as a row, because the look-up test
// accepts no "garbled" in the log.
const std::map<std::string, std::string> kTables = {
    {"L_BuildList", "1001,10,1\n1006,9,6\n"},
    {"L_Build_1000", "2,80,7,3,4\n"},
    {"L_Build_1001", "3,15,12.9,16777217,40,9,\"4,1001,3,1005,2\"\n4,1,2,3,4,5,0\n"},
    {"L_Build_1002", "1,21,22,23,24,25,26,\"3,1001,1\"\n"},
    {"L_Build_1004", "1,31,32,33,34,35,\n"},
    {"L_Build_1005", "1,41,42,43,44,0\n"},
    {"L_Build_1006", "1,51,52,53,54,55,0\n"},
    {"L_Build_1007", "1,61,62,63,64,0\n"},
    {"L_Build_1008", "1,71,72,73,74,0\n"},
    {"L_Build_1009", "1,81,82,83,84,0\n"},
    {"L_Build_1011", "1,91,92,93,94,95,0\n"},
    {"L_BuildLevelGlory", "1,10,20\n1,30,40\n"},
    {"L_GraduateSchool", "2,5101,11101,1,2,3,4,\"2,1007,2\"\n"},
    {"L_InteriorData",
     "1,11001,5,60,70,80,\"2,1007,1\",5262\n2,11001,5,60,70,80,0,5001\n3,11001,5,60,70,80,0,5453\n"},
    {"L_CountryClass", "2,1,2,3,4,5\n"},
    {"L_PeopleInitData", "1,100,200,1,500,20\n"},
    {"L_PeerageInfo", "0,100\n1,300\n1,999\n"},
    {"L_GameIDProperty",
     "\"1,1004\",\"2,5251,5202\"\n\"2,1005,1004\",\"1,5204\"\n\"1,1009\","
     "\"6,500001,500002,500003,500004,500005,5006\"\n"},
    {"L_EquipmentInfo",
     "61001,1,2,3,4,5,6,7,8,9\n61002,30,0,0,0,0,0,0,0,0\n61003,35,0,0,0,0,0,0,0,0\n"
     "61004,40,0,0,0,0,0,0,0,0\n77001,21,0,0,0,0,0,0,0,0\n87001,39,0,0,0,0,0,0,0,0\n"},
    {"L_IntensifyObj", "1,6,250,3,\"4,26010,5\",90\n1,6,1,1,0,1\n2,6,300,0,0,80\n"},
    {"L_GemInfo", "21023,11,5305,145,1\n21011,2,5304,10,0\n"},
    {"L_PropertyInfo",
     "22101,1|5014,2,0,604800,,1,100,1,1,1,1\n27001,3|26101|5002,0,0,0,,0,0,1,4,0,0\n"
     "26101,,0,0,0,,0,10,0,4,0,1\n"},
    {"L_ArmyProperty", "1,5101,10,11,12,13,14,15\n1,5101,99,0,0,0,0,0\n"},
    {"L_CityDefenceProperty", "5108,10,20,30,40,50\n"},
    {"L_ArmyCounteraction", "5101,1,2.5,3,4,5,6\n"},
    {"L_MonsterList", "14001,0,1,5,6,7,8,9,10,11,12,1.5,,,,\n15001,1,2,3,4,5,6,7,8,9,10,1,,,,\n"},
    {"L_Task",
     "7,建造,65537,2,\"1=20102=0=5,,0=5301=0=10,1=5001=0\",\"0=5002=500,0=5002,1=5001=0\"\n7,again,1,1,,\n"},
    {"L_EventTask", "8,活动,2024-01-01 00:00:00,2025-01-01 00:00:00,0=5301=0=5,0=5006=50,1\n"},
    {"L_MonarchTask", "9,巡视,5,2,300,600,0=5303=20\n10,远征,12,2,300,600,\n"},
    {"L_LevelAward", "1,5,\"5001,100,5001,200,5002\"\n1,9,\n"},
    {"L_RechargeAward", "1,300,\"20105,2\"\n"},
    {"L_RechargeInfo", "1,0,0,60.5\n1,0,0,70\n"},
    {"L_VIPData", "1,10,1,2,3,4,5,6,7,8,9\n2,100,0,1,0,0,0,0,0,0,50\n"},
    {"L_VIPGift", "25110,10,a,b,\"5=25110=1,,5=1\"\n25111,100,,,\n"},
    {"L_PKData", "1,2,3,4\n"},
    {"L_AllianceInitData", "a,1,0,b,0,0,5,100,10\nc,2,0,d,0,0,6,200,20\n"},
    {"L_AllianceLevelData", "5,1,2,3,4,5,6,7,8,9,10\n1,11,12,13,14,15,16,17,18,19,20\n"},
    {"L_AllianceDrawConsume", "1,50\n1,80\n"},
    {"L_AllianceDrawPrize", "3,\"0=5002=1000,4=60123=1=1\",0.25,1\n4,,0,1\n"},
};

}  // namespace

TEST_F(StaticTables, LookUpsAnswerFromTheirCells) {
  pack("packed/csv.zip", kTables);
  // Each plist holds its own file name as the text for id 2, so a look-up reveals which file
  // answered.
  for (const char* name : {"GameIDName", "Country"})
    folder_.put("packed/LocalPlists/" + std::string(name) + ".plist",
                "<plist version=\"1.0\"><dict><key>2</key><dict><key>Name</key><string>" + std::string(name) +
                    "</string></dict></dict></plist>");
  // A second login answers the same.
  for (int login = 1; login <= 2; ++login) {
    // The singletons live on between the two rounds. Rows left over from the first would show in
    // the second, for example as a third alliance level.
    const std::string log = load();
    EXPECT_THAT(log, Not(HasSubstr("garbled"))) << log;
    EXPECT_THAT(log, Not(HasSubstr("解压csv失败")));

    const auto* builds = localData<LocalBuildData>();
    EXPECT_EQ(builds->GetBuildLimitProperty(1006, 5301), 9);
    EXPECT_EQ(builds->GetBuildLimitProperty(1006, 9999), 0);
    EXPECT_EQ(builds->GetBuildCategoryCount(), 2);
    // The key's id picks the table L_Build_<id> and its second number the row. The last entry,
    // {1001, 9}, has no row, and {1005, 1} has no 5454, so both must give 0.
    const struct {
      BuildKey key;
      int property, value;
    } cells[] = {
        {{1000, 2}, 5011, 80}, {{1000, 2}, 5016, 7},  {{1000, 2}, 5219, 3},        {{1000, 2}, 5301, 4},
        {{1001, 3}, 5252, 15}, {{1001, 3}, 5453, 12}, {{1001, 3}, 5001, 16777217}, {{1001, 3}, 5002, 40},
        {{1002, 1}, 5207, 21}, {{1002, 1}, 5257, 22}, {{1002, 1}, 5206, 23},       {{1002, 1}, 5453, 24},
        {{1002, 1}, 5001, 25}, {{1002, 1}, 5002, 26}, {{1004, 1}, 5251, 31},       {{1004, 1}, 5202, 32},
        {{1004, 1}, 5453, 33}, {{1004, 1}, 5001, 34}, {{1004, 1}, 5002, 35},       {{1005, 1}, 5204, 41},
        {{1005, 1}, 5453, 42}, {{1005, 1}, 5001, 43}, {{1005, 1}, 5002, 44},       {{1005, 1}, 5454, 0},
        {{1006, 1}, 5454, 51}, {{1006, 1}, 5204, 52}, {{1006, 1}, 5453, 53},       {{1006, 1}, 5001, 54},
        {{1006, 1}, 5002, 55}, {{1007, 1}, 5262, 61}, {{1007, 1}, 5453, 62},       {{1007, 1}, 5001, 63},
        {{1007, 1}, 5002, 64}, {{1008, 1}, 5210, 71}, {{1008, 1}, 5453, 72},       {{1008, 1}, 5001, 73},
        {{1008, 1}, 5002, 74}, {{1009, 1}, 5208, 81}, {{1009, 1}, 5453, 82},       {{1009, 1}, 5001, 83},
        {{1009, 1}, 5002, 84}, {{1011, 1}, 5454, 91}, {{1011, 1}, 5204, 92},       {{1011, 1}, 5453, 93},
        {{1011, 1}, 5001, 94}, {{1011, 1}, 5002, 95}, {{1001, 9}, 5001, 0},
    };
    // Two cells test the number conversion: 12.9 comes back as 12, and 16777217, which is 2^24 + 1
    // and has no exact float, must come back unchanged.
    for (const auto& [key, property, value] : cells)
      EXPECT_EQ(builds->GetSingleProperty(key, property), value) << key.id << " " << property;
    // The first number of the text is a count and is not part of the result: "4,1001,3,1005,2"
    // gives four strings.
    EXPECT_THAT(builds->GetLimitProperty({1001, 3}, 5219), ElementsAre("1001", "3", "1005", "2"));
    EXPECT_THAT(builds->GetLimitProperty({1002, 1}, 5219), ElementsAre("1001", "1"));  // counts one too many
    // Two ways to have no limits: the cell of {1001, 4} is "0", and that of {1004, 1} is blank.
    EXPECT_THAT(builds->GetLimitProperty({1001, 4}, 5219), IsEmpty());
    EXPECT_THAT(builds->GetLimitProperty({1004, 1}, 5219), IsEmpty());
    // The table has two rows for 1; the first, with 10 and 20, stays and the one with 30 and 40 is
    // ignored.
    EXPECT_EQ(builds->GetAwardValue(1, 5011), 10);
    EXPECT_EQ(builds->GetAwardValue(1, 5303), 20);

    const auto* research = localData<LocalTechnicData>();
    // The row starts with 2, 5101, 11101, but the key takes the leading 2 last. The next check
    // passes the numbers in row order and must find nothing.
    EXPECT_EQ(*research->GetGraduateProperty({5101, 11101, 2}),
              (PropertyMap{{5114, 1}, {5453, 2}, {5001, 3}, {5002, 4}}));
    EXPECT_EQ(research->GetGraduateSingleProperty({2, 5101, 11101}, 5001), 0);
    EXPECT_THAT(research->GetGraduateLimitProperty({5101, 11101, 2}), ElementsAre("1007", "2"));
    // The last cell names the property that the third cell's 5 belongs to, here 5262.
    EXPECT_EQ(*research->GetProperty({11001, 1}),
              (PropertyMap{{5453, 60}, {5262, 5}, {5001, 70}, {5002, 80}}));
    // Here the last cell names 5001, which also has a column of its own. The 5 replaces that
    // column's 70.
    EXPECT_EQ(*research->GetProperty({11001, 2}), (PropertyMap{{5453, 60}, {5001, 5}, {5002, 80}}));
    // With 5453 it is the other way round: the column's own 60 wins over the 5.
    EXPECT_EQ(*research->GetProperty({11001, 3}), (PropertyMap{{5453, 60}, {5001, 70}, {5002, 80}}));
    EXPECT_THAT(research->GetLimitProperty({11001, 1}, 5219), ElementsAre("1007", "1"));

    const auto* lord = localData<LocalLordData>();
    EXPECT_EQ(*lord->GetProperty({2, 0}),
              (PropertyMap{{5304, 1}, {5305, 2}, {5306, 3}, {5307, 4}, {5308, 5}}));
    // This row comes from L_PeopleInitData, which shares the look-up with L_CountryClass under the
    // fixed id 5300.
    EXPECT_EQ(*lord->GetProperty({5300, 1}),
              (PropertyMap{{5315, 100}, {5212, 200}, {5213, 1}, {5203, 500}, {5215, 20}}));
    PeerageStr peerage;
    EXPECT_TRUE(lord->GetPeerageDataWithIndex(1, peerage));
    // A miss returns false and must leave the struct as the call before filled it, which is why
    // the points are compared only afterwards. They are 300 and not 999, as the first row for 1
    // stays.
    EXPECT_FALSE(lord->GetPeerageDataWithIndex(2, peerage));
    EXPECT_EQ(peerage.points, 300);

    std::vector<int> related{1};
    // 1004 stands in the first cell of two rows. The ids of both are appended behind the 1 already
    // in the vector, without their leading counts: 5251 and 5202, then 5204.
    LocalDataManage::SharedIntance()->isPropertyIDRelateOther(1004, related);
    EXPECT_THAT(related, ElementsAre(1, 5251, 5202, 5204));
    related.clear();
    // The count and four ids take 29 characters and a fifth id would make 36. Cutting at a comma
    // keeps part of an id from being returned as a number.
    LocalDataManage::SharedIntance()->isPropertyIDRelateOther(1009, related);  // too long: cut at a comma
    EXPECT_THAT(related, ElementsAre(500001, 500002, 500003, 500004));

    const auto* equipment = localData<LocalEquipData>();
    EXPECT_EQ(*equipment->GetAllSingleValue(61001), (PropertyMap{{5219, 1},
                                                                 {5304, 2},
                                                                 {5305, 3},
                                                                 {5306, 4},
                                                                 {5307, 5},
                                                                 {5212, 6},
                                                                 {5002, 7},
                                                                 {5225, 8},
                                                                 {5227, 9}}));
    // Two rows share the key 1, 6; the first one's last cell, 90, is the answer, not the second
    // one's 1.
    EXPECT_EQ(equipment->GetSingleProperty({{}, 5220, 1, 6}, 5222), 90);
    // The cell holds 250, so the value is stored in hundredths.
    EXPECT_FLOAT_EQ(equipment->GetEquipLevelAttri(1, 6, 5221), 2.5);
    std::map<int, int> materials{{1, 1}};
    // The material cell for 2, 6 is "0": the call returns false and leaves the map alone. The
    // successful call below adds to the map, so the entry for 1 survives both.
    EXPECT_FALSE(equipment->GetEquipLevelUp(2, 6, materials));
    EXPECT_TRUE(equipment->GetEquipLevelUp(1, 6, materials));  // the text counts more items than it has
    EXPECT_EQ(materials, (std::map<int, int>{{1, 1}, {26010, 5}}));
    std::vector<int> lower, higher, blue, purple;
    // The second cell of the rows decides the list: of the 61xxx ids, 30 goes to the lower list
    // and 35 to the higher one, while 61001 with 1 and 61004 with 40 land in none.
    equipment->GetAllEquipByType(30, lower, higher, blue, purple);
    EXPECT_THAT(lower, ElementsAre(61002));
    EXPECT_THAT(higher, ElementsAre(61003));
    EXPECT_THAT(blue, ElementsAre(77001));
    EXPECT_THAT(purple, ElementsAre(87001));

    const auto* goods = localData<LocalGoodsData>();
    EXPECT_EQ(*goods->GetAllSingleValue(21023),
              (PropertyMap{{5018, 11}, {5015, 5305}, {5006, 145}, {5020, 1}}));
    // The map leaves out the second cell, "1|5014", and the blank sixth one.
    EXPECT_EQ(*goods->GetAllSingleValue(22101), (PropertyMap{{5018, 2},
                                                             {5019, 0},
                                                             {5453, 604800},
                                                             {5021, 1},
                                                             {5006, 100},
                                                             {5017, 1},
                                                             {5023, 1},
                                                             {5024, 1},
                                                             {5020, 1}}));
    // The key is the middle part of "3|26101|5002". A blank cell, as in the row of 26101 itself,
    // gives 0.
    EXPECT_EQ(goods->GetChestKey(27001), 26101);
    EXPECT_EQ(goods->GetChestKey(26101), 0);
    // Ids whose last cell, property 5020, is 0 appear in none of these lists. That rules out 21011
    // and 27001, although the latter shares the 4 in its tenth cell with 26101.
    EXPECT_THAT(goods->GetPropByType(PropGem, 5), ElementsAre(21023));
    EXPECT_THAT(goods->GetPropByType(PropGem, 1), IsEmpty());
    EXPECT_THAT(goods->GetPropByType(PropItem, 6), ElementsAre(21023, 22101, 26101));
    EXPECT_THAT(goods->GetPropByType(PropItem, 2), ElementsAre(22101));
    EXPECT_THAT(goods->GetPropByType(PropItem, 4), ElementsAre(26101));
    EXPECT_EQ(LocalDataManage::SharedIntance()->GetGemName(21023), "3级防御宝石");
    EXPECT_EQ(LocalDataManage::SharedIntance()->GetGemDescribe(21023), "增加君主防御属性11");
    // 21041 has no row in L_GemInfo, so the name is built from the id alone: the last digit gives
    // the level, as with 21023 and its 3. A last digit of 0, as in 21050, gives no name.
    EXPECT_EQ(LocalDataManage::SharedIntance()->GetGemName(21041), "1级统兵宝石");
    EXPECT_EQ(LocalDataManage::SharedIntance()->GetGemName(21050), "");

    const auto* military = localData<LocalMilitaryData>();
    EXPECT_EQ(*military->GetProperty({5101, 1}),
              (PropertyMap{{5001, 10}, {5304, 11}, {5305, 12}, {5324, 13}, {5307, 14}, {5326, 15}}));
    // A repeated key is reported, not dropped in silence. The first row of 5101, with 10 to 15, is
    // the one kept.
    EXPECT_THAT(log, HasSubstr("Key重复了!!!mMap_BuildList 插入失败"));
    EXPECT_EQ(*military->GetProperty({5108, 0}),
              (PropertyMap{{5453, 10}, {5001, 20}, {5002, 30}, {5304, 40}, {5324, 50}}));
    // These values keep their fraction: 2.5 must not become 2.
    EXPECT_EQ(*military->getConteraction({5101, 0}),
              (PropertyMap{{5101, 1}, {5102, 2.5}, {5103, 3}, {5104, 4}, {5105, 5}, {5106, 6}}));
    // The getters follow the cells in order; the 8 between 7 and 9 is the one cell in that stretch
    // not compared here.
    const ArmyDataClass* wolf = military->GetArmyDataFromID(14001);
    ASSERT_NE(wolf, nullptr);
    EXPECT_THAT((std::vector{wolf->GetArmyType(), wolf->GetArmyLevel(), wolf->GetArmyTime(),
                             wolf->GetAttackValue(), wolf->GetRecoveryValue(), wolf->GetArmyCount(),
                             wolf->GetArmyMoney(), wolf->GetArmyMagicka(), wolf->GetArmyExp()}),
                ElementsAre(0, 1, 5, 6, 7, 9, 10, 11, 12));
    // The list starts with an entry to show that matches are appended. 15001 matches through the 1
    // in its second cell, and comparing pointers shows that both look-ups hand out the same stored
    // object.
    std::vector<const ArmyDataClass*> elite{wolf};
    military->GetArmyListFromType(1, elite);
    EXPECT_THAT(elite, ElementsAre(wolf, military->GetArmyDataFromID(15001)));

    // The second row for 7, named "again", must not replace this one.
    const Quest* quest = LocalDataManage::SharedIntance()->GetQuestManager()->GetQuest(7);
    ASSERT_NE(quest, nullptr);
    EXPECT_EQ(quest->name, "建造");
    // The cell holds 65537, which is 65536 + 1; the type is held in a narrower number, so 1 is
    // left.
    EXPECT_EQ(quest->type, 1);
    // A target needs four parts. The blank item and the three-part "1=5001=0" are dropped, which
    // moves 5301 up to index 1.
    ASSERT_EQ(quest->targets.size(), 2u);
    EXPECT_EQ(quest->targets[1].id, 5301);
    EXPECT_EQ(quest->targets[1].amount, 10);
    // A prize needs three parts: "0=5002" is dropped, while "1=5001=0" counts even with an amount
    // of 0.
    ASSERT_EQ(quest->prizes.size(), 2u);
    EXPECT_EQ(quest->prizes[0].count, 500);
    const EventQuest* event = LocalDataManage::SharedIntance()->GetEventQuestManager()->GetEventQuest(8);
    ASSERT_NE(event, nullptr);
    EXPECT_EQ(event->end, "2025-01-01 00:00:00");
    EXPECT_EQ(event->consumeMode, 1);
    const CMonarchQuest* monarch = LocalDataManage::SharedIntance()->GetMonarchQuestManager();
    ASSERT_NE(monarch->GetMonarchQuest(9), nullptr);
    EXPECT_EQ(monarch->GetMonarchQuest(9)->duration, 300);
    // The third cells are 5 and 12, so at level 11 only quest 9 counts.
    EXPECT_EQ(monarch->GetCurrentLevelMonarchNum(11), 1);

    const auto* rewards = localData<LocalRewardData>();
    std::map<int, int> reward{{1, 1}};
    // There is no row 2, so the map passed in must stay as it was.
    rewards->getLevelRewardByIndex(2, reward);
    EXPECT_EQ(reward.size(), 1u);
    // A hit replaces the map's content, so the entry for 1 goes. In "5001,100,5001,200,5002" the
    // first pair for 5001 wins, and the last id has no amount and is dropped.
    rewards->getLevelRewardByIndex(1, reward);
    EXPECT_EQ(reward, (std::map<int, int>{{5001, 100}}));
    EXPECT_EQ(rewards->getNeedLevelByIndex(1), 5);
    EXPECT_EQ(rewards->getNeedDiamondByIndex(1), 300);
    EXPECT_EQ(rewards->getNeedDiamondByIndex(2), 0);
    // The first of the two rows for 1 counts again, and the price keeps its half.
    EXPECT_EQ(localData<LocalMoreMoneyDataManage>()->GetRechargeToAmount(1), 60.5);

    auto* vip = localData<LocalVipData>();
    // The levels start at 10 and 100 points, each threshold included. Fewer than 10 points give
    // level 0, and points far past the last threshold stay at the top level.
    for (const auto& [points, level] : std::map<int, int>{{9, 0}, {10, 1}, {99, 1}, {100, 2}, {5000, 2}})
      EXPECT_EQ(vip->GetVIPLevel(points), level) << points;
    EXPECT_EQ(vip->GetVIPProperty(1, 100), 2);
    EXPECT_EQ(vip->GetVIPProperty(1, 107), 9);
    // The gift follows the points reached: 9 is below the first row's 10 and gives null, while
    // exactly 100 gives the second row.
    EXPECT_EQ(vip->GetVIPGiftNow(9), nullptr);
    EXPECT_EQ(vip->GetVIPGiftNow(100)->id, 25111);
    // Of "5=25110=1,,5=1" only the first item has all its parts.
    EXPECT_EQ(vip->GetVIPGift(25110)->prizes.size(), 1u);
    EXPECT_EQ(localData<LocalPlayerKillData>()->GetPKDataByPKID(1)->values[2], 4);

    const auto* alliances = localData<LocalAllianceData>();
    // Unlike the keyed tables, this one keeps its last row: the values come from the row starting
    // with "c", not from the one with "a".
    const AInitDataStr& founding = alliances->getAInitData();
    EXPECT_EQ(founding.secondText, "d");
    EXPECT_THAT(
        (std::vector{founding.gold, founding.highestLevel, founding.goldPerContribution, founding.lordLevel}),
        ElementsAre(200, 6, 20, 2));
    // Rows are counted from 1, and a position outside the table gives a level filled with zeros
    // instead of failing.
    for (const int absent : {-1, 0, 3}) EXPECT_EQ(alliances->getALevelDataOne(absent).members, 0);
    const ALevelDataStr level = alliances->getALevelDataOne(2);  // the second row, whatever it is called
    EXPECT_EQ(level.members, 16);
    EXPECT_EQ(level.lordLevel, 20);
    // The first of two rows for 1 stays, 50 and not 80.
    EXPECT_EQ(AllianceDraw::GetIntance()->GetLevelConsume(1), 50);
    // The last cell of a row names its list. Both prizes have 1 there, so list 1 holds two and
    // list 2 does not exist.
    ASSERT_NE(AllianceDraw::GetIntance()->GetDrawPrizeList(1), nullptr);
    EXPECT_EQ(AllianceDraw::GetIntance()->GetDrawPrizeList(1)->size(), 2u);
    EXPECT_EQ(AllianceDraw::GetIntance()->GetDrawPrize(1, 3)->prizes.size(), 1u);
    EXPECT_EQ(AllianceDraw::GetIntance()->GetDrawPrize(2, 3), nullptr);

    // "TalentDesc" is answered from Country.plist. An unknown id or an absent file gives an empty
    // string.
    EXPECT_EQ(LocalDataManage::SharedIntance()->GetPropertyName(2, "TalentDesc"), "Country");
    EXPECT_EQ(LocalDataManage::SharedIntance()->GetPropertyName(3, "GameIDName"), "");
    EXPECT_EQ(LocalDataManage::SharedIntance()->GetPropertyName(2, "Tools"), "");  // its file is missing

    // The extracted tables are deleted after each load, but the folder and the archive beside it
    // stay for the next login.
    EXPECT_TRUE(std::filesystem::is_empty(folder_.path() + "csv"));
    EXPECT_TRUE(std::filesystem::exists(folder_.path() + "csv.zip"));
  }
}

TEST_F(StaticTables, MissesTellWhatWasAsked) {
  // Nothing is loaded here, so every look-up misses. The messages are compared as one string,
  // which fixes their wording and order, and the number in them depends on the call:
  // GetChestKey(21011) reports the property 5015 and not the goods id, while GetGraduateProperty
  // reports the first part of its key.
  testing::internal::CaptureStderr();
  EXPECT_THAT(localData<LocalBuildData>()->GetLimitProperty({1001, 99}, 5219), IsEmpty());
  EXPECT_EQ(localData<LocalLordData>()->GetSingleProperty({9, 0}, 5304), 0);
  EXPECT_EQ(localData<LocalMilitaryData>()->GetProperty({5107, 1}), nullptr);
  EXPECT_EQ(localData<LocalGoodsData>()->GetChestKey(21011), 0);
  EXPECT_EQ(localData<LocalTechnicData>()->GetGraduateProperty({5101, 11101, 1}), nullptr);
  EXPECT_EQ(testing::internal::GetCapturedStderr(),
            "LocalDataManage Can't get this property_id= 5219  limit value \n"
            "LocalDataManage Can't get this property_id= 5304  value \n"
            "LocalDataManage Can't get this property build_id= 5107  value \n"
            "LocalDataManage Can't get this property_id= 5015  limit value \n"
            "LocalDataManage Can't get this property_id= 5101  value \n");
}

TEST_F(StaticTables, ABadTableSpoilsNoOther) {
  Tables tables = kTables;
  tables.erase("L_Task");
  tables["L_BuildLevelGlory"] = "1\n2,20,40\n";                                            // short
  tables["L_GemInfo"] = "\xff\x01garbage\n,,,\n21011,2,\"5304,10\n\n21012,5,5304,38,1\n";  // an open quote
  // This row has enough cells, but "x" is no number, which makes it garbled too.
  tables["L_PeerageInfo"] = "0,100\n1,x\n";
  tables["L_AllianceLevelData"] = "?,0,0,0,0,0,10,0,0,0,0\n2,0,0,0,0,0,20,0,0,0,0\n";
  pack("packed/csv.zip", tables);
  const std::string log = load();
  EXPECT_EQ(occurrences(log, "L_Task.csv"), 1) << log;
  EXPECT_THAT(log, HasSubstr("L_BuildLevelGlory.csv: 1 short or garbled rows, the first in line 2\n"));
  EXPECT_THAT(log, HasSubstr("L_GemInfo.csv: 3 short or garbled rows, the first in line 2\n"));
  EXPECT_THAT(log, HasSubstr("L_PeerageInfo.csv: 1 short or garbled rows, the first in line 3\n"));
  // One message for each damaged table: glory, gems, peerage and alliance levels. The missing
  // L_Task is reported differently.
  EXPECT_EQ(occurrences(log, "garbled"), 4);
  EXPECT_EQ(localData<LocalAllianceData>()->getALevelDataOne(2).members, 20) << "a bad row keeps its place";
  EXPECT_EQ(localData<LocalBuildData>()->GetAwardValue(2, 5011), 20);
  EXPECT_EQ(localData<LocalGoodsData>()->GetSingleValue(21012, 5018), 5);
  // Bad rows must not be stored under id 0, which is what a blank or unreadable id could turn
  // into.
  EXPECT_EQ(localData<LocalGoodsData>()->GetAllSingleValue(0), nullptr);
  EXPECT_EQ(localData<LocalBuildData>()->GetBuildLimitProperty(1001, 5301), 10);
}

TEST_F(StaticTables, AnArchiveThatCannotBeReadGivesWayToTheShippedOne) {
  // The two archives differ in one cell, 7 in the shipped one and 10 in the writable folder, so
  // the limit tells which was read.
  pack("packed/csv.zip", {{"L_BuildList", "1001,7,1\n"}});
  makeArchive(folder_.path() + "csv.zip",
              {{"csv/L_BuildList.csv", "header\n1001,10,1\n"}, {"LoginInfo.xml", "another's"}}, "secret");
  folder_.put("LoginInfo.xml", "mine");
  load();
  EXPECT_EQ(localData<LocalBuildData>()->GetBuildLimitProperty(1001, 5301), 10);  // one that is there is kept
  // The archive also carries a LoginInfo.xml outside csv/. Extracting must not overwrite the
  // player's own file with it.
  EXPECT_EQ(folder_.content("LoginInfo.xml"), "mine") << "no table";
  // With the copy unreadable, the load falls back on the shipped archive and logs no failure. The
  // 7 also shows that the 10 from the load before is gone.
  folder_.put("csv.zip", "no archive");
  EXPECT_THAT(load(), Not(HasSubstr("解压csv失败")));
  EXPECT_EQ(localData<LocalBuildData>()->GetBuildLimitProperty(1001, 5301), 7);
}

TEST_F(StaticTables, WithoutAnyGoodArchiveTheGameGoesOn) {
  const std::map<std::string, std::function<void()>> cases = {
      {"missing", [] {}},
      {"wrong password", [&] { pack("packed/csv.zip", kTables, "other"); }},
      {"truncated",
       [&] {
         pack("packed/csv.zip", kTables);
         const std::string path = folder_.path() + "packed/csv.zip";
         // A zip keeps its directory at the end, so cutting the file in half removes it.
         std::filesystem::resize_file(path, std::filesystem::file_size(path) / 2);
       }},
      {"outside",
       [&] {
         // One entry that leads out of the folder rejects the whole archive: the proper
         // L_BuildList beside it must not be loaded either.
         makeArchive(folder_.path() + "packed/csv.zip",
                     {{"csv/L_BuildList.csv", "header\n1001,7,1\n"}, {"../outside.csv", "x"}}, "secret");
       }},
  };
  // The plists do not come from the archive, so names must still be found in every case.
  folder_.put(
      "packed/LocalPlists/Tools.plist",
      "<plist "
      "version=\"1.0\"><dict><key>5</key><dict><key>Name</key><string>five</string></dict></dict></plist>");
  for (const auto& [name, prepare] : cases) {
    SCOPED_TRACE(name);
    // Both places are cleared first, or an archive from the case before could be loaded instead.
    std::filesystem::remove(folder_.path() + "csv.zip");
    std::filesystem::remove(folder_.path() + "packed/csv.zip");
    prepare();
    const std::string log = load();
    // The failure is reported once per load, and the archive password must not appear in the log.
    EXPECT_EQ(occurrences(log, "解压csv失败"), 1) << log;
    EXPECT_THAT(log, Not(HasSubstr("secret")));
    // The getters answer 0 from the empty tables, so callers need no check of their own after a
    // failed load.
    EXPECT_EQ(localData<LocalBuildData>()->GetBuildCategoryCount(), 0);
    EXPECT_EQ(localData<LocalGoodsData>()->GetSingleValue(21011, 5018), 0);
    EXPECT_EQ(LocalDataManage::SharedIntance()->GetPropertyName(5, "Tools"), "five");
    EXPECT_FALSE(std::filesystem::exists(folder_.path() + "csv/L_BuildList.csv"));
    EXPECT_FALSE(std::filesystem::exists(folder_.path() + "../outside.csv"));
  }
}

TEST_F(StaticTables, LongNamesEndAtACharacter) {
  std::string name;
  for (int i = 0; i < 40; ++i) name += "城";
  pack("packed/csv.zip", {{"L_Task", "1," + name + ",1,1,,\n"}});
  load();
  // Each of the 40 characters takes three bytes in UTF-8, 120 in all. 87 bytes are 29 whole
  // characters; a thirtieth would end at byte 90, and no part of it may remain.
  EXPECT_EQ(LocalDataManage::SharedIntance()->GetQuestManager()->GetQuest(1)->name, name.substr(0, 87));
}

TEST_F(StaticTables, AvatarsAreFetchedOncePerDate) {
  LocalDataManage* data = LocalDataManage::SharedIntance();
  // With no icon recorded, writing back creates no file.
  data->WriteBackPicIconDicToPlist();
  EXPECT_FALSE(std::filesystem::exists(folder_.path() + "PlayerIcons.plist"));
  EXPECT_TRUE(data->IfCanUpgradeFromServerThenWriteLocal(1000001));
  // Asking is not a plain query: the first call for an icon answers true and notes it, so the same
  // question then answers false.
  EXPECT_FALSE(data->IfCanUpgradeFromServerThenWriteLocal(1000001));
  data->AddPicIconWithDate(1000001, "2024-05-01 12:00:00");
  data->AddPicIconWithDate(1000002, "2024-05-01 12:00:00");

  // Starting the singleton anew stands for a restart of the game. What was recorded has to come
  // back from disk, with no explicit write-back since the dates were added.
  LocalDataManage::DestoryIntance();
  data = LocalDataManage::SharedIntance();
  data->InitModule();
  // 1000001, which was asked for before its date was added, is due once more after the restart;
  // 1000002, which only had a date added, is not.
  EXPECT_TRUE(data->IfCanUpgradeFromServerThenWriteLocal(1000001));
  EXPECT_FALSE(data->IfCanUpgradeFromServerThenWriteLocal(1000001));
  EXPECT_FALSE(data->IfCanUpgradeFromServerThenWriteLocal(1000002));
  data->AddPicIconWithDate(1000002, "2024-06-01 12:00:00");
  // Setting both dates to the same value marks the newer icon as present, so it is not fetched.
  data->SetLocalAndRemoteDate(1000002, "2024-06-01 12:00:00");
  EXPECT_FALSE(data->IfCanUpgradeFromServerThenWriteLocal(1000002));
}

TEST(CsvParserManager, TakesOnlyCsvFilesInItsDialects) {
  const WritableFolder folder;
  folder.put("a.csv", "header\na;\"b\"\n\nlast");
  folder.put("a.txt", "header\na\n");
  const auto rows = [&](int dialect, const char* path) {
    CsvReader reader = CsvParserManager::sharedInstance()->GetParser(static_cast<ParserCate>(dialect), path);
    std::vector<std::vector<std::string>> rows;
    // The same vector is passed to each next(), which must replace its content: "last" comes out
    // as a row of one cell after a row of two.
    for (std::vector<std::string> row; reader.next(row);) rows.push_back(row);
    return rows;
  };
  using Rows = std::vector<std::vector<std::string>>;
  // The header and the blank line yield no row, and a last line without a line break still does.
  // Dialect 1 splits at semicolons and keeps quotes as plain characters.
  EXPECT_EQ(rows(1, "a.csv"), (Rows{{"a", "\"b\""}, {"last"}}));
  // Dialect 0 splits at commas, so the semicolon stays. A quote in the middle of a cell is an
  // ordinary character.
  EXPECT_EQ(rows(0, "a.csv"), (Rows{{"a;\"b\""}, {"last"}}));
  // The path must end in ".csv": a.txt exists but is refused, and so are a bare "csv" and an empty
  // path.
  for (const char* path : {"a.txt", "csv", ""}) EXPECT_EQ(rows(0, path), Rows()) << path;
  EXPECT_EQ(rows(2, "a.csv"), Rows());
  folder.put("b.csv", "header\n\"a \"\"b\"\", c\",,\"\"\n");
  // Inside quotes a comma belongs to the cell and a doubled quote stands for one. A quoted empty
  // cell equals a blank one.
  EXPECT_EQ(rows(0, "b.csv"), (Rows{{"a \"b\", c", "", ""}}));
}

TEST(LocalEquipData, ListsWhatTheShopOffers) {
  LocalEquipData equipment;
  const std::map<int, int> levels = {{61001, 30}, {61002, 31}, {62001, 40}, {62002, 41}, {71001, 35}};
  for (const auto& [id, level] : levels) equipment.SetSingleKeyProperty(id, {{5219, level}, {5020, 1}});
  equipment.SetSingleKeyProperty(61003, {{5219, 35}});  // not for sale
  // A level filter of 0 sets no bound here, and the 7 selects by the leading digit of the id.
  EXPECT_THAT(equipment.GetPropByType(PropEquip, 0, 7), ElementsAre(71001));
  // The levels 30, 31 and 35 pass this filter, while 40 and 41 do not.
  EXPECT_THAT(equipment.GetPropByType(PropEquip, 1, 1), ElementsAre(61001, 61002, 71001));
  EXPECT_EQ(equipment.GetPropByType(PropEquip, 2, 0).size(), levels.size());
  EXPECT_THAT(equipment.GetPropByType(PropItem, 2, 0), IsEmpty());
  // For 35 the list covers 31 to 40, so 30 and 41 fall just outside. 71001 is missing although its
  // level is 35, as its id starts with 7.
  EXPECT_THAT(equipment.GetGreenEquipUnderLevel(35), ElementsAre(61002, 62001));
}

TEST(LocalPlayerKillData, FindsHonourOffers) {
  LocalPlayerKillData arena;
  // Both offers have the id 5. The look-up by id returns the first, while the one by position,
  // counted from 0, reaches the second.
  for (const HonorInfo& offer : {HonorInfo{5, 100, 61001}, HonorInfo{5, 200, 61002}})
    arena.InitHonorList(offer);
  EXPECT_EQ(arena.GetHonorInfoByID(5)->honor, 100);
  EXPECT_EQ(arena.GetHonorInfoByID(6), nullptr);
  EXPECT_EQ(arena.GetHonorInfoBy(1)->honor, 200);
  for (const int outside : {-1, 2}) EXPECT_EQ(arena.GetHonorInfoBy(outside), nullptr);
  arena.ClearHonorList();
  EXPECT_EQ(arena.GetHonorSize(), 0);
}

TEST(MapManager, OneCursorServesWalksAndLookUps) {
  MapManager<int, CVIPLevel*> levels;
  // The map orders by key, so 1 comes before 2 although it is added later. It takes over the
  // objects created here, since nothing else in the test deletes them.
  levels.AddToMap(2, new CVIPLevel{2, 0});
  levels.AddToMap(1, new CVIPLevel{1, 0});
  levels.AddToMap(3, nullptr);
  // A refused duplicate stays with the caller. This one lives on the stack, so the map must not
  // delete it.
  CVIPLevel refused{9, 0};
  levels.AddToMap(1, &refused);
  EXPECT_EQ(levels.GetFromMap(1)->points, 1);
  // GetFromMap(1) has left the cursor on 1, so Next() moves to 2. A look-up in the middle of a
  // walk therefore shifts the walk, and the failed one below sends it to the end.
  levels.Next();
  EXPECT_EQ(levels.CurItr()->first, 2);
  EXPECT_EQ(levels.GetFromMap(7), nullptr);
  EXPECT_TRUE(levels.isEndItr());
  // The entry for 3 holds a null pointer, which DelAll() has to cope with.
  levels.DelAll();
  EXPECT_FALSE(levels.IsExistInMap(2));
}
