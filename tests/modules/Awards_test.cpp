#include "GameClass/CGamePlayer.h"
#include "GameClass/SubModule/AwardModule/AwardData.h"
#include "GameClass/SubModule/AwardModule/AwardNet.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"
#include "tests/modules/GameModules.h"

using namespace server;

namespace {

struct AwardReplies : GameModules {
  static AwardData& awards() { return *playerData<AwardData>(); }
  using Indexes = List<i32, i32>;
  using Prizes = List<i32, std::tuple<i32, i32>>;
};

}  // namespace

TEST_F(AwardReplies, CountWhatCanBeClaimed) {
  lord().SetModuleProperty(OperateSet, Property::LordLevel, 10);
  const struct {
    Indexes levels, recharges;
    int money, levelGifts, rechargeGifts;
  } cases[] = {
      {{}, {}, 0, 1, 0},        {{1, 2}, {}, 299, 1, 1},        {{1, 2, 3}, {1}, 300, 0, 1},
      {{3}, {1, 2}, 300, 0, 0}, {{1, 11}, {}, 1'000'000, 0, 6},
  };
  for (const auto& it : cases) {
    answer(0x101c, 2, u8(1), it.levels, it.recharges, i32(it.money));
    EXPECT_EQ(awards().getCanGetLevelAwardNum(), it.levelGifts) << it.levels.size();
    EXPECT_EQ(awards().getCanGetRechargeAwardNum(), it.rechargeGifts) << it.money;
  }
}

TEST_F(AwardReplies, AreCreditedWhole) {
  const auto unchanged = [] {
    return bag().GetGoodCount(20102) == 0 && awards().getNextLevelReward() == 1 &&
           awards().getLeftTimes() == 0 && awards().getEverydayAwardList().empty();
  };
  answerCut<false>(unchanged, 0x101c, 2, u8(1), Indexes{1}, Indexes{1}, i32(5));
  answerCut(unchanged, 0x101c, 4, u8(1), i32(1));
  answerCut(unchanged, 0x101c, 6, u8(1), i32(1));
  answerCut<false>(unchanged, 0x1015, 2, u8(1), i32(3), i32(1), Prizes{{20102, 1}});
  answerCut(unchanged, 0x1015, 4, u8(1), i32(3), i32(1), i32(20102), i32(1));
  answer(0x101c, 2, u8(1), i32(INT32_MAX), i32(1));
  answer(0x1015, 2, u8(1), i32(3), i32(0), i32(INT32_MAX));
  EXPECT_TRUE(unchanged()) << "lists that end early";

  answer(0x101c, 4, u8(1), i32(1));
  EXPECT_TRUE(shows("领取成功"));
  EXPECT_EQ(bag().GetGoodCount(20102), 1);
  EXPECT_EQ(awards().getNextLevelReward(), 2);
  answer(0x101c, 4, u8(0), u8(0));
  EXPECT_TRUE(shows("君主等级不足"));
  answer(0x101c, 6, u8(0), u8(2));
  EXPECT_TRUE(shows("充值金额不足"));

  answer(0x1015, 4, u8(1), i32(5), i32(1), i32(20102), i32(2));
  EXPECT_EQ(bag().GetGoodCount(20102), 3);
  EXPECT_EQ(awards().getLeftTimes(), 2);
  answer(0x1015, 4, u8(0));
  EXPECT_TRUE(shows("今日剩余次数已用完"));
  EXPECT_EQ(awards().getLeftTimes(), 2);
}

TEST_F(AwardReplies, AreOfTheDayThatWasAskedAbout) {
  CGamePlayer::SharedIntance()->SetCurGameTime("2026-01-01 23:59:58");
  CGamePlayer::SharedIntance()->SetRemoteTime("2026-01-01 23:59:58");
  netModule<AwardNet>()->CTS_RequestContinueLoginDays();
  skipGameSeconds(5);
  answer(0x1015, 2, u8(1), i32(3), i32(3), Prizes{});
  EXPECT_TRUE(awards().isOutdated()) << "the new day's draws are still to be asked for";
  netModule<AwardNet>()->CTS_RequestNewDay();
  answer(0x1015, 2, u8(1), i32(4), i32(0), Prizes{});
  EXPECT_FALSE(awards().isOutdated());
}
