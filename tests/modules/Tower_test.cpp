/*
 * Feeds replies of command 0x101a to a ChallengeDataModule and checks which fields it keeps from
 * them. The replies of actions 2, 10, 8 and 6 come in that order within one test. The steps build
 * on each other, because later checks read the times and results that earlier replies left behind.
 */
#include "GameClass/SubModule/ChallengeModule/ChallengeDataModule.h"
#include "tests/modules/GameModules.h"

using namespace server;

namespace {

using Counts = List<i16, i32>;
using Fights = List<i16, std::tuple<i16, u8, i32, i32, i32, i32, i32, i32, i32, i32, i32, i32,
                                    List<i16, std::tuple<i32, i32>>>>;

struct TowerReplies : GameModules {
  static ChallengeDataModule& tower() { return *playerData<ChallengeDataModule>(); }
};

}  // namespace

TEST_F(TowerReplies, AreKeptWhole) {
  const Fights fights{
      {i16(3), u8(1), 9, 8, 7, 6, 5, 1, 0, 0, 0, 0, List<i16, std::tuple<i32, i32>>{{20102, 2}}}};
  // The fields before the fights vary in number: u8(1) stands alone and leaves lastTime as it was,
  // u8(0), u8(0) sets it to 0, and u8(0), u8(1) is followed by the time itself.
  const auto enter = [&](auto... time) {
    answer(0x101a, 2, u8(1), u8(5), u8(0), u8(2), i16(7), u8(1), i16(40), i16(4), time..., fights);
  };
  const auto unchanged = [] { return tower().results.empty() && tower().highestFloor == 1; };
  answerCut(unchanged, 0x101a, 2, u8(1), u8(5), u8(0), u8(2), i16(7), u8(1), i16(40), i16(4), u8(0), u8(1),
            i32(99), fights);
  enter(u8(0), u8(1), i32(99));
  EXPECT_EQ(tower().lastTime, 99);
  EXPECT_EQ(tower().free.most, 5);
  EXPECT_EQ(tower().floor, 4);
  ASSERT_EQ(tower().results.size(), 1);
  // Index 4 is the fifth of the numbers 9, 8, 7, 6, 5, so a shift by one field would show here.
  EXPECT_EQ(tower().results[0].sent[4], (Single{4, 5}));
  EXPECT_EQ(tower().results[0].rewards[0], (Single{20102, 2}));
  enter(u8(1));
  EXPECT_EQ(tower().lastTime, 99) << "not told";
  enter(u8(0), u8(0));
  EXPECT_EQ(tower().lastTime, 0);

  // The size of the pack doubles as the flag before the time: 0 with nothing behind it, or 1 and
  // then the number. The two lists differ in length so that the size of lost tells them apart.
  const auto fought = [](int floor, auto... time) {
    answer(0x101a, 10, i16(floor), i16(9), u8(sizeof...(time)), time..., i32(1), i32(2), i32(3), i32(4),
           i32(5), i16(floor), u8(0), Counts{7, 8}, Counts{7});
  };
  fought(5);
  fought(6, i32(50));
  EXPECT_EQ(tower().results[0].floor, 6) << "the newest first";
  EXPECT_EQ(tower().results[1].lost.size(), 1);
  EXPECT_EQ(tower().left[2], (Single{2, 3}));
  EXPECT_EQ(tower().lastTime, 50);

  tower().deployed = {{0, 10}};
  for (const auto& [reason, text] : {std::pair{3, "请配置部队!"}, {0, "闯楼正在进行!"}}) {
    answer(0x101a, 8, u8(0), u8(reason));
    EXPECT_TRUE(shows(text));
  }
  // A refusal with a reason other than the two above must leave deployed alone as well; it is
  // emptied by the reply that starts with u8(1).
  answer(0x101a, 8, u8(0), u8(7));
  EXPECT_EQ(tower().deployed.size(), 1);
  answer(0x101a, 8, u8(1), i32(60), i32(0), i32(0), i32(0), i32(0), i32(0));
  EXPECT_TRUE(tower().deployed.empty());
  answer(0x101a, 6, u8(0), u8(0), i16(8));
  EXPECT_TRUE(tower().results.empty());
  EXPECT_TRUE(tower().automatic) << "the mode is left";
}
