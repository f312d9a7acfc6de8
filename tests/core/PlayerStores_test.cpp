/*
 * Tests three small stores of a player directly, without a server: wars that begin after a
 * declaration, a caravan under way and the steps of the guide. The first two move on with
 * updateModule, the last when a step is finished.
 */
#include <gtest/gtest.h>

#include "GameClass/CGamePlayer.h"
#include "GameClass/SubModule/BusinessModule/BusinessData.h"
#include "GameClass/SubModule/GuideModule/GuideModule.h"
#include "GameClass/SubModule/MilitaryModule/PlayMilitaryRelation.h"

TEST(PlayMilitaryRelation, ADeclaredWarBegins) {
  CGamePlayer::SharedIntance()->SetCurGameTime("2013-05-01 12:00:00");
  PlayMilitaryRelation relations;
  // Declared 80 seconds before the clock's time. With 100 left, a declaration runs for 180
  // seconds.
  relations.InitBeginBattleTimeFromDB(5, {GameDate("2013-05-01 11:58:40"), CBattleTimeClass::kDeclaration});
  relations.InitBeginBattleTimeFromDB(9, {GameDate("2013-05-01 11:50:00"), CBattleTimeClass::kDeclaration});
  // False because 5 is already entered, and his time must not start anew.
  EXPECT_FALSE(relations.AddBeginBattle(5));
  EXPECT_EQ(relations.GetBeginBattleTimeClassFromPlayID(5)->GetLeftTime(), 100);
  EXPECT_EQ(relations.GetBeginBattleTimeClassFromPlayID(9)->GetLeftTime(), 0)
      << "over before it was heard of";

  // The tick turns the expired declaration of 9 into a war and leaves 5 waiting.
  relations.updateModule(1);
  EXPECT_EQ(relations.GetBeginBattleCount(), 1);
  int player;
  const CBattleTimeClass* war = relations.GetBattleTimeClassFromIndex(0, player);
  ASSERT_TRUE(war);
  EXPECT_EQ(player, 9);
  // Allows for a second passing since the war began.
  EXPECT_GE(war->GetLeftTime(), CBattleTimeClass::kWar - 1);
  EXPECT_FALSE(relations.GetBattleTimeClassFromIndex(1, player));
  CGamePlayer::DestoryIntance();
}

TEST(BusinessData, TheCaravanTravelsItsTime) {
  BusinessData caravan;
  caravan.updateModule(1);
  EXPECT_FALSE(caravan.isBusinessing());
  // The 2 is the travel time: one tick leaves 1, the next ends the journey. A ninth character
  // would make the name 27 bytes, so it stops at 24.
  caravan.AddNewBusinessInfo({"丝绸之路上的商队走得很远", 2, {7, 8}});
  EXPECT_EQ(caravan.GetBusinessInfo()->name, "丝绸之路上的商队") << "25 bytes at most";
  caravan.updateModule(1);
  EXPECT_TRUE(caravan.isBusinessing());
  caravan.updateModule(1);
  EXPECT_FALSE(caravan.isBusinessing());
  EXPECT_EQ(caravan.GetBusinessInfo()->targets.size(), 2u);
}

TEST(GuideModule, GoesOnStepByStep) {
  GuideModule guide;
  guide.setStep(5);
  // Only finishing the current step moves on. 4 and 7 change nothing, 5 leads to 6, and a second 5
  // is too late.
  for (const auto& [finished, step] : {std::pair(4, 5), {7, 5}, {5, 6}, {5, 6}}) {
    guide.CTS_FinishStep(finished);
    EXPECT_EQ(guide.getStep(), step) << finished;
  }
  EXPECT_EQ(guide.getStepDescribe(99), "");
}
