/*
 * Sends quest replies of group 0x100d to the quest manager and follows their effects into the
 * city, the lord and the bag. Growth, monarch and event quests each have a list reply that must
 * come before the replies about a single quest. Time is moved by hand, and the manager notices a
 * finished run only in updateModule.
 */
#include "GameClass/CGamePlayer.h"
#include "GameClass/SubModule/QuestModule/QuestManager.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"
#include "tests/modules/GameModules.h"

using namespace server;

namespace {

using QuestList = List<i16, std::tuple<i32, u8>>;
using MonarchQuests = List<i16, std::tuple<i32, u8, std::string, i32>>;

struct QuestReplies : GameModules {
  QuestReplies() {
    // Which events are still open depends on the game's clock, so it is fixed before any list
    // arrives.
    CGamePlayer::SharedIntance()->SetCurGameTime("2026-03-05 10:00:00");
    // Gold is credited only as far as the warehouse has room, so without this the prizes would be
    // lost.
    city().SetModuleProperty(OperateSet, Property::StorageCap, 10000);
    lord().SetModuleProperty(OperateSet, Property::LordLevel, 5);
    lord().SetModuleProperty(OperateSet, Property::ActionPoints, 9);
    answer(0x100d, 6, u8(1),
           MonarchQuests{
               {3001, u8(1), "", 0}, {3002, u8(1), "", 0}, {3003, u8(1), "", 0}, {3004, u8(0), "", 0}});
  }
  ~QuestReplies() override { CGamePlayer::DestoryIntance(); }
  static QuestManager& quests() { return *playerData<QuestManager>(); }
  static int gold() { return cityValue(Property::Gold); }
  static int diamonds() { return cityValue(Property::Diamonds); }
};

}  // namespace

TEST_F(QuestReplies, GrowthPrizesAreClaimedOnceWithRoomInTheBag) {
  answer(0x100d, 4, u8(1), QuestList{{1001, u8(0)}, {1005, u8(1)}, {1002, u8(2)}});
  EXPECT_EQ(quests().GetQuest().size(), 2) << "what was claimed is no more";
  // Marks 1001 as finished, which makes two with 1005. The unlisted 9999 must not be added.
  answer(0x100d, 9, i32(1001), u8(1));
  answer(0x100d, 9, i32(9999), u8(1));
  EXPECT_EQ(quests().getHaveFinishQuestNo(), 2);
  const auto unchanged = [] { return quests().GetQuest().size() == 2 && gold() == 0; };
  answerCut(unchanged, 0x100d, 11, u8(1), i32(1001));
  // The server may send this list unasked, so no waiting indicator is started before each cut.
  answerCut<false>(unchanged, 0x100d, 4, u8(1), QuestList{{1003, u8(0)}});
  answer(0x100d, 4, u8(1), i16(INT16_MAX), i32(1003), u8(0));
  answer(0x100d, 4, u8(0));
  EXPECT_TRUE(unchanged()) << "a list that isn't whole";

  for (int id = 20000; !bag().isStorageFull(); ++id) bag().AddGood(id, 1);
  // One kind leaves and another takes its place, so the bag is full again but without 20001.
  bag().UseGood(20001, 1);
  bag().AddGood(29999, 1);
  EXPECT_FALSE(quests().ClaimQuestPrize(1005));
  EXPECT_TRUE(shows("背包空间不足"));
  // The server's answer pays although the bag is full, and then only 1005 is left as finished.
  answer(0x100d, 11, u8(1), i32(1001));
  EXPECT_EQ(gold(), 1000);
  EXPECT_EQ(quests().getHaveFinishQuestNo(), 1);
}

TEST_F(QuestReplies, AMonarchQuestPaysOnceThoughBothSidesEndIt) {
  EXPECT_FALSE(quests().IsMonarchQuestCanDo(3004));
  EXPECT_TRUE(quests().IsMonarchQuestCanDo(3001));
  // The start costs one action point, 9 to 8, and begins a run of 300 seconds.
  answer(0x100d, 13, u8(1), i32(3001));
  EXPECT_EQ(lord().GetModuleProperty(Property::ActionPoints), 8);
  EXPECT_FALSE(quests().IsMonarchQuestCanDo(3002)) << "one at a time";
  EXPECT_NEAR(quests().GetMonarchQuestTime(3001), 300, 1);
  skipGameSeconds(299);
  quests().updateModule(1);
  EXPECT_EQ(gold(), 0);
  skipGameSeconds(1);
  quests().updateModule(1);
  // The run has already ended by the local clock in the update above. The server's word for the
  // same end must not pay the 500 again.
  answer(0x100d, 14, i32(3001), u8(3));
  EXPECT_EQ(gold(), 500);
  EXPECT_FALSE(quests().IsMonarchQuestCanDo(3001)) << "it cools down";
  EXPECT_TRUE(quests().IsMonarchQuestCanDo(3002));
  answer(0x100d, 14, i32(3001), u8(1));
  EXPECT_TRUE(quests().IsMonarchQuestCanDo(3001));
  // 3002 is known here and was never started, so its end brings nothing.
  answer(0x100d, 14, i32(3002), u8(3));
  EXPECT_EQ(gold(), 500) << "it didn't run";

  quests().clearData();  // the city is loaded anew, and the quest ends meanwhile
  // After clearing there is no record of 3001 to contradict the server, so its message alone pays:
  // 500 + 500 = 1000.
  answer(0x100d, 14, i32(3001), u8(3));
  EXPECT_EQ(gold(), 1000);
}

TEST_F(QuestReplies, ASpeedUpIsPaidOrRefused) {
  city().SetModuleProperty(OperateSet, Property::Diamonds, 100);
  answer(0x100d, 13, u8(1), i32(3001));
  const auto unchanged = [] { return diamonds() == 100; };
  // The fields are quest, seconds, price and the property that pays. The whole reply takes 9 of
  // the 100 diamonds and leaves no time to wait.
  answerCut(unchanged, 0x100d, 17, u8(1), i32(3001), i32(300), i32(9), i32(Property::Diamonds));
  EXPECT_TRUE(shows("加速君主任务失败"));
  answer(0x100d, 17, u8(1), i32(3001), i32(300), i32(9), i32(Property::Diamonds));
  EXPECT_EQ(diamonds(), 91);
  EXPECT_EQ(quests().GetMonarchQuestTime(3001), 0);
  answer(0x100d, 13, u8(0));
  EXPECT_TRUE(shows("君主执行失败！"));
}

TEST_F(QuestReplies, AnEventTakesItsOffering) {
  answer(0x100d, 2, u8(1), QuestList{{2001, u8(0)}, {2003, u8(0)}, {9999, u8(0)}});
  EXPECT_EQ(quests().GetEventQuest().size(), 1) << "what has ended isn't listed";
  // The offering is 10 pieces: 9 are too few, 12 are enough, and 2 remain after the claim.
  bag().AddGood(26010, 9);
  EXPECT_FALSE(quests().IsEventQuestPrizeCanClaim(2001));
  bag().AddGood(26010, 3);
  EXPECT_TRUE(quests().IsEventQuestPrizeCanClaim(2001));
  answer(0x100d, 8, u8(1), i32(2001));
  EXPECT_EQ(bag().GetGoodCount(26010), 2);
  EXPECT_EQ(diamonds(), 50);
  EXPECT_TRUE(quests().GetEventQuest(2001)->claimed);
}
