#include "GameClass/CGamePlayer.h"
#include "GameClass/Rules/Days.h"
#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameModules.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"

using namespace server;
using testing::ElementsAre;

namespace {

constexpr int kGroup = 0x100c;
constexpr u32 kSelf = 500, kAlliance = 9;

struct Told : eng::Object {
  void hear(const AllianceAnswer& answer) { answers.push_back(answer); }
  void hearNotice(AllianceNotice notice) { notices.push_back(notice); }
  void hearMembers(bool came) { members.push_back(came); }
  std::vector<AllianceAnswer> answers;
  std::vector<AllianceNotice> notices;
  std::vector<bool> members;
};

/// The player leads an alliance of the third level, with a manager (11) and two members (21, 22). He has 100
/// points, the others have their id's number of them.
class OwnAlliance : public GameModules {
 protected:
  OwnAlliance() {
    data()->onNotice(call(told.get(), &Told::hearNotice));
    city().SetModuleProperty(OperateSet, Property::Gold, 15000);
    answer(kGroup, 2, u8(1), kSelf, kAlliance);
    answer(kGroup, 8, u8(1), kAlliance, u32(0), kSelf, "Lions%d", 4, "hello", "news", 3, 4100);
    answer(kGroup, 10, u8(1), kAlliance, 2);
    hearMembers({11}, {21, 22});
    answer(kGroup, 26, u8(1), kSelf, kAlliance, 100, u32(0));
  }
  ~OwnAlliance() override { AllianceInfoDataManage::DestoryIntance(); }

  using IDs = List<i32, i32>;
  static void hearMembers(const IDs& managers, const IDs& members) {
    answer(kGroup, 14, u8(1), kAlliance, u32(0), u32(0), managers, members, 100, managers, members, 100,
           managers, members);
  }
  static AllianceInfoDataManage* data() { return AllianceInfoDataManage::GetIntance(); }
  static AllianceInfo info() {
    AllianceInfo info;
    EXPECT_EQ(data()->GetAInfo(info), 0);
    return info;
  }
  static AMemberState state() {
    AMemberState state;
    EXPECT_EQ(data()->GetAMState(state), 0);
    return state;
  }
  static std::string people() {
    const AllianceInfo all = info();
    std::string text = std::to_string(all.president) + ":" + std::to_string(all.leader.points);
    for (const auto* list : {&all.managers, &all.members}) {
      text += " |";
      for (const AllianceMember& member : *list)
        text += " " + std::to_string(member.player) + ":" + std::to_string(member.points);
    }
    return text + " = " + std::to_string(all.memberCount);
  }
  static int gold() { return int(city().GetModuleProperty(Property::Gold)); }

  const eng::Ref<Told> told = new Told();
};

TEST_F(OwnAlliance, PeopleMoveWithTheirPoints) {
  const std::string before = people();
  EXPECT_EQ(before, "500:100 | 11:11 | 21:21 22:22 = 4");
  const struct {
    int action;
    u32 target;
    const char* people;
  } cases[] = {
      {86, 11, "11:11 | | 21:21 22:22 500:100 = 4"},      {86, 22, "22:22 | 11:11 | 21:21 500:100 = 4"},
      {88, 21, "500:100 | 11:11 21:21 | 22:22 = 4"},      {90, 11, "500:100 | | 21:21 22:22 11:11 = 4"},
      {92, 77, "500:100 | 11:11 | 21:21 22:22 77:0 = 5"}, {96, 21, "500:100 | 11:11 | 22:22 = 3"},
      {88, 77, "500:100 | 11:11 | 21:21 22:22 = 4"},
  };
  for (const auto& it : cases) {
    const auto unchanged = [&] { return people() == before; };
    answerCut(unchanged, kGroup, it.action, u8(1), kSelf, it.target, kAlliance);
    data()->whenAnswered(call(told.get(), &Told::hear));
    answer(kGroup, it.action, u8(0), u8(1), kSelf, it.target, kAlliance);
    answer(kGroup, it.action, u8(1), u32(501), it.target, kAlliance);
    EXPECT_EQ(people(), before);
    answer(kGroup, it.action, u8(1), kSelf, it.target, kAlliance);
    EXPECT_EQ(people(), it.people) << it.action;
    answer(kGroup, 8, u8(1), kAlliance, u32(0), kSelf, "Lions%d", 4, "hello", "news", 3, 4100);
    hearMembers({11}, {21, 22});
  }
  ASSERT_EQ(told->answers.size(), std::size(cases)) << "each is told once";
  EXPECT_FALSE(told->answers[0].done);
  EXPECT_EQ(told->answers[0].error, 1);
}

TEST_F(OwnAlliance, GoldAndPointsAreBookedOnce) {
  EXPECT_EQ(data()->GetProductionBonus(), 6);
  const auto unchanged = [] {
    return gold() == 15000 && state().points == 100 && info().construction == 4100;
  };
  answerCut(unchanged, kGroup, 108, u8(1), kSelf, kAlliance, 1200, 0);
  answerCut(unchanged, kGroup, 110, u8(1), kSelf, kAlliance);
  answerCut(unchanged, kGroup, 102, u8(1), kSelf, kAlliance);
  answerCut(unchanged, kGroup, 150, u8(1), 1, 2, 100);

  answer(kGroup, 108, u8(1), kSelf, kAlliance, 1250, 0);
  EXPECT_EQ(gold(), 13750);
  EXPECT_EQ(state().points, 112);
  EXPECT_EQ(info().leader.contributed, 112);
  EXPECT_EQ(info().construction, 4112);

  city().SetModuleProperty(OperateSet, Property::StorageCap, 20000);
  data()->ReceiveWelfare();
  answer(kGroup, 110, u8(1), kSelf, kAlliance);
  EXPECT_EQ(gold(), 20000) << "as much as the storage takes";
  EXPECT_EQ(bag().GetGoodCount(20105), 1);
  EXPECT_EQ(state().points, 82);
  EXPECT_EQ(state().daily, AMemberState::kCollected);

  answer(kGroup, 102, u8(1), kSelf, kAlliance);
  EXPECT_EQ(info().level, 4);
  EXPECT_EQ(info().construction, 112);

  answer(kGroup, 150, u8(1), 1, 99, 100);
  EXPECT_EQ(state().points, 0);
  EXPECT_EQ(info().leader.points, -18);
}

TEST_F(OwnAlliance, WelfareBelongsToItsDay) {
  answer(kGroup, 26, u8(1), kSelf, kAlliance, 100, u32(AMemberState::kCollected));
  const time_t now = CGamePlayer::SharedIntance()->GetRemoteTime().time();
  skipGameSeconds(int(nextDay(now) - now));
  AMemberState state;
  EXPECT_EQ(data()->GetAMState(state), 1);
  // The first answer of the day may still be yesterday's.
  answer(kGroup, 26, u8(1), kSelf, kAlliance, 100, u32(AMemberState::kCollected));
  EXPECT_EQ(data()->GetAMState(state), 0);
  skipGameSeconds(6);
  EXPECT_EQ(data()->GetAMState(state), 1);
  answer(kGroup, 26, u8(1), kSelf, kAlliance, 100, u32(0));
  skipGameSeconds(3600);
  EXPECT_EQ(data()->GetAMState(state), 0);
}

TEST_F(OwnAlliance, ADrawsPrizeIsCreditedAndTold) {
  const auto draw = [this](const auto&... fields) {
    data()->whenAnswered(call(told.get(), &Told::hear));
    answer(kGroup, 150, fields...);
  };
  draw(u8(1), 1, 5, 100);  // two scouts' items
  EXPECT_EQ(bag().GetGoodCount(24105), 2);
  draw(u8(1), 1, 10, 0);  // a piece of equipment
  draw(u8(1), 7, 99, 0);  // nobody knows it
  draw(u8(0), u8(1));
  ASSERT_EQ(told->answers.size(), 4u);
  EXPECT_TRUE(told->answers[0].done);
  EXPECT_EQ(told->answers[0].prize, 5);
  EXPECT_FALSE(told->answers[3].done);
  EXPECT_EQ(state().points, 0);
}

TEST_F(OwnAlliance, TheServersNoticesAreBelievedWhole) {
  const auto unchanged = [before = people()] { return people() == before; };
  for (const int action : {48, 49, 50, 51, 52, 53})
    answerCut<false>(unchanged, kGroup, action, kSelf, kAlliance);
  answer(kGroup, 52, u32(21), kAlliance);  // somebody else
  EXPECT_TRUE(unchanged());
  answer(kGroup, 52, kSelf, kAlliance);
  EXPECT_EQ(data()->GetAPos(), AllianceRules::Outside);
  unsigned id;
  EXPECT_EQ(data()->GetAID(id), 1) << "it is asked for anew";
  answer(kGroup, 48, kSelf, kAlliance);
  EXPECT_THAT(told->notices, ElementsAre(AllianceExpelled, AllianceJoined));
}

TEST_F(OwnAlliance, WhoWaitsForItsMembersHearsOnceInAnyCase) {
  const auto wait = [&] {
    data()->UpdateMemberList(call(told.get(), &Told::hearMembers));
    CustomIndicator::sharedInstance()->StartRunningWithoutText();
  };
  const auto waits = [] { return find<IndicatorManager>([](auto*) { return true; }) != nullptr; };
  wait();
  hearMembers({11}, {21});
  EXPECT_FALSE(waits());
  wait();
  answer(kGroup, 52, kSelf, kAlliance);  // expelled meanwhile
  hearMembers({11}, {21});
  EXPECT_FALSE(waits());
  hearMembers({11}, {21});
  EXPECT_THAT(told->members, ElementsAre(true, false));
}

}  // namespace
