#include <gtest/gtest.h>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "server/Fields.h"

using namespace server;

namespace {

constexpr int kOwn = 500, kFoe = 700;

class Alliances : public testing::Test {
 protected:
  Alliances() { GeneralDataManage::sharedInstance()->SetPlayerID(kOwn); }
  ~Alliances() override {
    AllianceInfoDataManage::DestoryIntance();
    GeneralDataManage::destroyInstance();
  }

  static AllianceInfoDataManage* data() { return AllianceInfoDataManage::GetIntance(); }
  template <class... Fields>
  static void hear(int action, const Fields&... fields) {
    CommandMessage message(0x100c);
    message.PutAction(action);
    (write(message, fields), ...);
    AllianceNetManage::GetSharedInstance()->cmdHandle(&message);
  }
  static void hearDetails(unsigned alliance, const char* name) {
    hear(8, u8(1), alliance, u32(0), u32(kOwn), name, i32(6), "hello", "news", i32(3), i32(40));
  }
};

TEST_F(Alliances, TheOwnOneIsKnownWhenAllItsPiecesHaveCome) {
  AllianceInfo info;
  EXPECT_EQ(data()->GetAInfo(info), 1);
  hear(2, u8(1), u32(kOwn), u32(9));
  hearDetails(9, "Lions");
  hear(10, u8(1), u32(9), i32(4));
  EXPECT_EQ(data()->GetAInfo(info), 1);
  // Managers come before members, each with their points and what they have contributed.
  hear(14, u8(1), u32(9), u32(0), u32(0), List<i32, i32>{11}, List<i32, i32>{21, 22}, i32(1),
       List<i32, i32>{2}, List<i32, i32>{3, 4}, i32(10), List<i32, i32>{20}, List<i32, i32>{30, 40});
  ASSERT_EQ(data()->GetAInfo(info), 0);
  EXPECT_EQ(info.id, 9u);
  EXPECT_EQ(info.name, "Lions");
  EXPECT_EQ(info.rank, 4);
  EXPECT_EQ(info.memberCount, 4);
  EXPECT_EQ(info.members.at(1).contributed, 40);
  EXPECT_TRUE(data()->InOneAllianceWith(22));
  EXPECT_FALSE(data()->InOneAllianceWith(kFoe));

  data()->InitData();  // somebody else logs in
  EXPECT_EQ(data()->GetAInfo(info), 1);
}

TEST_F(Alliances, AnotherPlayersOneIsAskedForOnce) {
  AllianceBasicInfo info;
  EXPECT_EQ(data()->GetABasicInfoOfTDPlayer(kFoe, info), 1);
  hear(2, u8(1), u32(kFoe), u32(0));
  EXPECT_EQ(data()->GetABasicInfoOfTDPlayer(kFoe, info), 0);
  EXPECT_EQ(info.id, 0u);
}

TEST_F(Alliances, WhatOthersMayHaveChangedIsShownUntilItHasComeAnew) {
  AllianceBasicInfo info;
  std::list<AllianceBasicInfo> ranking;
  data()->GetABasicInfoOfTDPlayer(kFoe, info);
  data()->GetARankList(1, 1, ranking);
  hear(2, u8(1), u32(kFoe), u32(9));
  hear(12, u8(1), i32(1), i32(1), List<i32, i32>{9});
  hearDetails(9, "Lions");
  hear(10, u8(1), u32(9), i32(1));

  data()->UpdateAllianceOf(kFoe);
  data()->UpdateRanking();
  ASSERT_EQ(data()->GetABasicInfoOfTDPlayer(kFoe, info), 0);
  EXPECT_EQ(info.name, "Lions");
  ASSERT_EQ(data()->GetARankList(1, 1, ranking), 0);
  EXPECT_EQ(ranking.back().name, "Lions");

  hear(2, u8(1), u32(kFoe), u32(0));
  hear(12, u8(1), i32(1), i32(1), List<i32, i32>{8});
  EXPECT_EQ(data()->GetABasicInfoOfTDPlayer(kFoe, info), 0);
  EXPECT_EQ(info.id, 0u);
  EXPECT_EQ(data()->GetARankList(1, 1, ranking), 1);
}

TEST_F(Alliances, TheRankingIsShownWithRanksThatNobodyHasAndOnesThatFail) {
  std::list<AllianceBasicInfo> list;
  EXPECT_EQ(data()->GetARankList(5, 16, list), 2);
  EXPECT_EQ(data()->GetARankList(3, 2, list), 2);
  EXPECT_EQ(data()->GetARankList(1, 10, list), 1);
  hear(12, u8(1), i32(1), i32(10), List<i32, i32>{7, 8});
  hearDetails(7, "Lions");
  list.clear();
  EXPECT_EQ(data()->GetARankList(1, 10, list), 1);
  hear(8, u8(0), u8(1), u32(8));
  list.clear();
  ASSERT_EQ(data()->GetARankList(1, 10, list), 0);
  EXPECT_EQ(list.size(), 10u);
  EXPECT_EQ(list.front().name, "Lions");
  hear(12, u8(1), i32(INT32_MAX - 1), i32(INT32_MAX), List<i32, i32>());  // it ends all the same
}

TEST_F(Alliances, ACutAnswerChangesNothing) {
  hear(2, u8(1), u32(kOwn), u32(9));
  hear(148, u16(2), u32(kFoe), "2013-05-01 12:00:00", u8(1));
  hear(2, u8(1), u32(kOwn));
  std::vector<ATroopDispatch> requests;
  EXPECT_EQ(data()->GetAllianceTroopDispatch(requests), 1);
  EXPECT_TRUE(data()->HaveAlliance());
  hear(148, u16(1), u32(kFoe), "2013-05-01 12:00:00", u8(1));
  ASSERT_EQ(data()->GetAllianceTroopDispatch(requests), 0);
  EXPECT_EQ(requests.at(0).armies, 1);
}

}  // namespace
