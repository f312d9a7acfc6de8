/*
 * Pins down the helpers of GameFunction by their results at the edges: prices and march times,
 * short forms of numbers, text splitting and cleaning, ids taken apart, and chance. The march
 * tests also need a lord whose properties are found through a GeneralDataManage, either one of
 * their own or the shared one.
 */
#include "GameFunction.h"

#include <gmock/gmock.h>

#include "GameClass/DefineModule/BaseDataProperty.h"
#include "GameClass/DefineModule/GeneralDataManage.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

TEST(GameFunction, PriceOfSkippingTime) {
  // Up to 60 seconds, even for a negative time, the price is 1. Later it grows more slowly than
  // the time: an hour costs 35, but a day 820 and not 24 * 35 = 840.
  for (auto [seconds, diamonds] : std::vector<std::pair<int, int>>{
           {-5, 1}, {0, 1}, {60, 1}, {61, 2}, {600, 6}, {3600, 35}, {86400, 820}}) {
    EXPECT_EQ(GetSpeedUpTimeToMoney(0, seconds), diamonds) << seconds;
  }
}

TEST(GameFunction, ShortNumbersAndTimes) {
  EXPECT_EQ(ConvertIntToK(99999), "99999");
  EXPECT_EQ(ConvertIntToK(100000), "100K");
  EXPECT_EQ(ConvertThousandToK(999), "999");
  // Rounded down, not to the nearest.
  EXPECT_EQ(ConvertThousandToK(1999), "1K");
  EXPECT_EQ(ConvertSecondToTime(-5), "00:00:00");
  EXPECT_EQ(ConvertSecondToTime(59), "00:00:59");
  // Hours run on past a day instead of starting again at 0.
  EXPECT_EQ(ConvertSecondToTime(86400 + 61), "24:01:01");
  EXPECT_EQ(ConvertSecondToTime(360000), "100:00:00");
  EXPECT_EQ(SeperateIntWithChar(999), "999");
  EXPECT_EQ(SeperateIntWithChar(1234567), "1,234,567");
  EXPECT_EQ(SeperateIntWithChar(-123456), "-123,456");
  EXPECT_EQ(StringToInteger("  -12ab"), -12);
  EXPECT_EQ(StringToInteger("ab"), 0);
  // Too large for an int, so the result stops at the largest one.
  EXPECT_EQ(StringToInteger("99999999999"), 2147483647);
}

TEST(GameFunction, SplitsTexts) {
  // An empty piece counts between separators and before the first, but not after the last, so a
  // lone comma gives one piece and not two.
  EXPECT_THAT(SplitString("a,,b", ','), ElementsAre("a", "", "b"));
  EXPECT_THAT(SplitString(",a,", ','), ElementsAre("", "a"));
  EXPECT_THAT(SplitString(",", ','), ElementsAre(""));
  EXPECT_THAT(SplitString("a", ','), ElementsAre("a"));
  EXPECT_THAT(SplitString("", ','), IsEmpty());
}

TEST(GameFunction, CleansTexts) {
  // The last two texts end inside a UTF-8 character: E2 announces three bytes and F0 four, and one
  // is missing. They must stay as they are, with no reading past the end. The dots and curved
  // quotes take three bytes like the sun and still stay.
  for (auto [text, clean] :
       std::vector<std::pair<std::string, std::string>>{{"☀✂x", "x"},
                                                        {"城😀😀堡", "城堡"},
                                                        {"…“x”", "…“x”"},
                                                        {"a\xE2\x98", "a\xE2\x98"},
                                                        {"a\xF0\x9F\x98", "a\xF0\x9F\x98"}}) {
    std::string result = text;
    FilterEmoji(result);
    EXPECT_EQ(result, clean);
  }
  std::string name = "[a](b)<c>";
  removeInvalidChar(name);
  EXPECT_EQ(name, "abc");
  std::string path = "a.b/map.plist";
  // The dot in the folder name must not be taken for the extension's.
  EXPECT_EQ(replaceFileExtension(path, "png"), "a.b/map.png");
  std::string text = "aXbX";
  // The replacement contains the searched text, so the search has to go on behind it or it would
  // never end. The text itself is changed, as the next line shows, where an empty search leaves it
  // alone.
  EXPECT_EQ(replace_all_distinct(text, "X", "XX"), "aXXbXX");
  EXPECT_EQ(replace_all_distinct(text, "", "y"), "aXXbXX");
  EXPECT_EQ(WstringToString(StringToWstring("aé城😀")), "aé城😀");
}

TEST(GameFunction, SplitsIds) {
  struct Case {
    bool (*split)(int, int&, int&);
    int id;
    bool valid;
    int first, second;
  };
  for (const auto& [split, id, valid, first, second] : {
           Case{SplitGemID, 21035, true, 3, 5},
           Case{SplitGemID, 22035, false, 0, 0},
           Case{SplitGemID, 210350, false, 0, 0},
           Case{SplitEquitmentID, 87301, true, 8, 7},
           Case{SplitEquitmentID, -87301, false, 0, 0},
           Case{SplitPropertyID, 24105, true, 4, 1},
           Case{SplitPropertyID, 31002, false, 11, 0},
           Case{SplitPropertyID, 241, false, 0, 0},
       }) {
    // Starting from -1 shows that a refused id writes too: 31002 leaves 11 and 0, the other
    // refused ones 0 and 0.
    int a = -1, b = -1;
    EXPECT_EQ(split(id, a, b), valid) << id;
    EXPECT_EQ(a, first) << id;
    EXPECT_EQ(b, second) << id;
  }

  int kind = 0;
  EXPECT_TRUE(SplitGoodID(2041, kind) && kind == 5);
  EXPECT_TRUE(SplitGoodID(61001, kind) && kind == 4);
  // The refusal writes as well, for kind was 4 before.
  EXPECT_TRUE(!SplitGoodID(123, kind) && kind == 5);

  int armyType = -1;
  // 86301 leaves armyType untouched, while 87901 below sets it to 9 although the result is 0.
  EXPECT_EQ(GetArmyTypeAdditionByWeapon(86301, armyType), 0);
  EXPECT_EQ(armyType, -1);
  EXPECT_EQ(GetArmyTypeAdditionByWeapon(87301, armyType), 5105);
  EXPECT_EQ(GetArmyTypeAdditionByWeapon(87901, armyType), 0);
  EXPECT_EQ(armyType, 9);

  // Neither has a value yet, so the function must set both, also when it returns 0.
  int low, high;
  EXPECT_EQ(GetEquitSplitStoneCount(50, 87301, low, high), 5);
  EXPECT_TRUE(low == 4 && high == 6);
  EXPECT_EQ(GetEquitSplitStoneCount(50, 67301, low, high), 1);
  EXPECT_TRUE(low == 1 && high == 2);
  EXPECT_EQ(GetEquitSplitStoneCount(5, 67301, low, high), 0);
  EXPECT_TRUE(low == 1 && high == 1);
}

TEST(GameFunction, ChanceStaysInItsRange) {
  EXPECT_EQ(GetRandNum(3, 3), -1);
  EXPECT_EQ(GetRandNum(0, 1), 0);
  bool seen[3] = {};
  // The upper end is excluded. With even chances, 200 draws practically can't miss one of three
  // numbers.
  for (int i = 0; i < 200; ++i) {
    const int n = GetRandNum(5, 8);
    ASSERT_TRUE(n >= 5 && n < 8);
    seen[n - 5] = true;
  }
  EXPECT_TRUE(seen[0] && seen[1] && seen[2]);
  EXPECT_TRUE(RandomCheck(1));
  EXPECT_FALSE(RandomCheck(0));
}

TEST(GameFunction, MarchTimes) {
  EXPECT_EQ(ConsumeTimeBetweenTwoPoints({0, 0}, {1, 0}), 180);
  // 1.5 across and 2 up make a distance of 2.5, at 180 seconds for each unit.
  EXPECT_EQ(ConsumeTimeBetweenTwoPoints({1, 1}, {2.5, 3}), 450);
  EXPECT_EQ(GetLordPowerFromLevel(1), 79);
  EXPECT_EQ(GetLordPowerFromLevel(10), 671);

  GeneralDataManage registry;
  auto* lord = new BaseDataProperty(ModuleID::Lord);
  registry.addManager(lord);
  // The bonus is a percentage on the speed: 450 / 1.5 = 300. At -100 the divisor would be 0, and
  // the plain time is kept.
  for (auto [bonus, seconds] :
       std::vector<std::pair<int, int>>{{0, 450}, {100, 225}, {50, 300}, {-100, 450}}) {
    lord->clearBaseData();
    lord->SetModuleProperty(OperateSet, 5260, bonus);
    EXPECT_EQ(registry.GetConsumeTime(0, 0, 2.5, 0), seconds) << bonus;
  }
  lord->clearBaseData();
  // The root of 5 times 180 is 402.49.
  EXPECT_EQ(registry.GetConsumeTime(0, 0, 1, 2), 402) << "the plain time to the second";
}

TEST(GameFunction, StaminaShortensAMarch) {
  // getTimeReduceByPhsical takes no registry, so the lord goes into the shared one. That one is
  // destroyed at the end, so that other tests don't find him.
  GeneralDataManage* registry = GeneralDataManage::sharedInstance();
  auto* lord = new BaseDataProperty(ModuleID::Lord);
  registry->addManager(lord);
  lord->SetModuleProperty(OperateSet, 5307, 50.9);
  int seconds = 1000;
  EXPECT_EQ(getTimeReduceByPhsical(seconds), 740);
  EXPECT_EQ(seconds, 740);
  lord->clearBaseData();
  EXPECT_EQ(getTimeReduceByPhsical(seconds = 29), 29);
  GeneralDataManage::destroyInstance();
}

}  // namespace
