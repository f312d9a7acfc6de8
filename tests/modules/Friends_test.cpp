#include "GameClass/SubModule/FriendModule/FriendInfoDataManage.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "tests/modules/GameModules.h"

using namespace server;
using testing::ElementsAre;

namespace {

using IDs = List<u16, i32>;

struct Listening : eng::Object, FriendDataManageDelegate {
  void AddFriendBack(unsigned char code) override { heard += "added " + std::to_string(code) + " "; }
  void LoadFriendListBack(unsigned char code) override { heard += "friends " + std::to_string(code) + " "; }
  void LoadNeighborsListBack(unsigned char code) override {
    heard += "neighbours " + std::to_string(code) + " ";
  }
  std::string heard;
};

struct FriendReplies : GameModules {
  FriendReplies() { store().listener = listening.get(); }
  static FriendInfoDataManage& store() { return *playerData<FriendInfoDataManage>(); }
  static std::vector<int> friends(int start = 0, int count = INT_MAX) {
    std::vector<int> ids;
    for (const friendsort& player : store().GetFriendList(start, count)) ids.push_back(player.playerId);
    return ids;
  }
  const eng::Ref<Listening> listening = eng::Ref<Listening>(new Listening);
};

}  // namespace

TEST_F(FriendReplies, AreListedByLevelOnceEach) {
  for (const auto& [id, level, secondary] : {std::tuple(2, 9, 1), std::tuple(3, 9, 5), std::tuple(4, 30, 0)})
    playerData<GamePlayerInfoManage>()->AddPlayInfo(
        {.playerId = id, .lordLevel = level, .secondaryKey = secondary});
  answer(0x1006, 2, u8(1), IDs{1, 2, 3, 4, 2});
  EXPECT_THAT(friends(), ElementsAre(4, 3, 2, 1)) << "nothing is known of the last";
  EXPECT_THAT(friends(1, 2), ElementsAre(3, 2));
  EXPECT_THAT(friends(4, 2), ElementsAre());
  EXPECT_THAT(friends(-1, -1), ElementsAre());
  EXPECT_THAT(store().GetNotInitPlayerInfoIdList(FriendInfoFriends), ElementsAre(1));
  EXPECT_EQ(store().GetFriendPlayID(0), 4);
  EXPECT_EQ(store().GetFriendPlayID(4), 0);

  const auto unchanged = [] { return friends().size() == 4; };
  answerCut(unchanged, 0x1006, 8, u8(1), i32(3));
  answer(0x1006, 16, u8(1), i32(5), u8(0));
  EXPECT_TRUE(unchanged()) << "who was refused is no friend";
  answer(0x1006, 16, u8(1), i32(5), u8(1));
  answer(0x1006, 8, u8(1), i32(3));
  EXPECT_THAT(friends(), ElementsAre(4, 2, 1, 5));

  answer(0x1006, 12, u8(1), IDs{7, 8, 7});
  EXPECT_THAT(store().GetNeighborList(), ElementsAre(7, 8));
  answer(0x1006, 12, u8(1), IDs{9, 7});
  EXPECT_THAT(store().GetNeighborList(), ElementsAre(9, 7)) << "as they are now";
  answer(0x1006, 2, u8(1), IDs{4});
  EXPECT_EQ(store().GetNeighborNumber(), 0) << "the next look asks anew";
  answer(0x1006, 2, u8(1), u16(UINT16_MAX), i32(9));
  EXPECT_THAT(friends(), ElementsAre(4)) << "a list that ends early";
}

TEST_F(FriendReplies, TheWaitingScreenHearsHowItWent) {
  const std::pair<int, const char*> cases[] = {
      {7, "该玩家已是你的好友!"}, {5, "已达最大好友数!"}, {99, "添加好友失败,请重试!"}};
  for (const auto& [code, text] : cases) {
    CustomIndicator::sharedInstance()->StartRunningWithoutText();
    answer(0x1006, 4, u8(0), u8(code));
    EXPECT_TRUE(shows(text));
    EXPECT_FALSE(find<IndicatorManager>([](auto*) { return true; }));
  }
  answer(0x1006, 4, u8(1));
  EXPECT_TRUE(shows("成功发送好友请求!"));
  answer(0x1006, 2, u8(0), u8(6));
  answer(0x1006, 12, u8(1), IDs{1});
  EXPECT_EQ(listening->heard, "added 7 added 5 added 99 added 0 friends 6 neighbours 0 ");
  EXPECT_FALSE(store().RemoveFriend(1)) << "he is none";
}
