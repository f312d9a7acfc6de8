/*
 * Exercises chat, player cards and friendship among a city's neighbours, from the look of the
 * windows to the messages between two clients. FriendsTour fills the world with neighbours and
 * fixes their sentences, so that the tests can find a chat line by its words and reach its speaker
 * from there. Some tests change the server's state behind the client's back, or join as a second
 * player through TestClient, and then check what the screen makes of it. The chat button is a
 * toggle, so each test has to keep track of whether the chat is open.
 */
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/FriendModule/FriendInfoDataManage.h"
#include "GameClass/SubModule/MilitaryModule/BarbackNetModule.h"
#include "GameClass/SubModule/MilitaryModule/PlayMilitaryRelation.h"
#include "GameFunction.h"
#include "GameLayer/LayerModule/ChatLayer/ChatLine.h"
#include "GameLayer/LayerModule/ChatLayer/ChatPlayerMenu.h"
#include "GameLayer/LayerModule/ChatLayer/TotalChatLayer.h"
#include "GameLayer/LayerModule/FriendLayer/AddFriendLayer.h"
#include "GameLayer/LayerModule/FriendLayer/EmailFriendListLayer.h"
#include "GameLayer/LayerModule/FriendLayer/FriendInfoLayer.h"
#include "GameLayer/LayerModule/FriendLayer/FriendLayer.h"
#include "GameLayer/LayerModule/FriendLayer/FriendListLayer.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldMapLayer.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "engine/scene/Director.h"
#include "engine/ui/ControlButton.h"
#include "tests/server/ServerTest.h"
#include "tests/tour/GameTour.h"

using namespace eng;

namespace {

/// A player among the neighbours.
class FriendsTour : public GameTour {
 protected:
  // Set in the constructor, so that it already holds when GameTour::SetUp runs.
  FriendsTour() { inhabited_ = true; }
  void SetUp() override {
    GameTour::SetUp();
    // With one greeting and one answer to choose from, the tests know which words to look for. The
    // order follows the base SetUp, which it builds on.
    order("world", R"({"sentences": {"greetings": ["早上好！"], "answers": ["你好，邻居！"]}})");
  }

  void openFriends() {
    tap(tagged<ControlButton>(7, 5));
    // A failed ASSERT leaves just this helper; the calling test carries on.
    ASSERT_TRUE(any<FriendLayer>(2));
    run(0.5f);
    waitUntilFree();
  }
  /// The chat's button, which opens or closes it.
  void pressChat() {
    const Size size = any<TotalChatLayer>(5)->getContentSize();
    // The button is hit by position, 12 points in from the layer's top right corner, so a change
    // to the layer's size or layout can make this miss.
    tap(any<TotalChatLayer>()->convertToWorldSpace({size.width - 12, size.height - 12}));
    run(0.3f);
  }
  /// The name of who has said this.
  Node* speaker(const std::string& words) { return see(words)->getParent()->getChildren()[1]; }
  void confirm() {
    run(0.5f);
    tap(see("确认"));
    run(0.5f);
  }
  void say(const std::string& text) {
    tap(any<EditBox>());
    type(text);
    press(SDLK_RETURN);
  }
};

// A suite of its own, because window sizes are assigned per fixture: the look is checked in all
// sizes, the behaviour in one.
class FriendsLook : public FriendsTour {};

INSTANTIATE_TEST_SUITE_P(Window, FriendsTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);
INSTANTIATE_TEST_SUITE_P(Window, FriendsLook, testing::ValuesIn(WindowSize::all()), WindowSize::nameOf);

}  // namespace

TEST_P(FriendsLook, FriendsAndChat) {
  enterCity();
  run(1);
  picture("chat_strip");
  pressChat();
  // The adjoining literals form a single message, long enough to wrap over several lines.
  say("大家好！这是一行很长的话，要占两三行才放得下：今天天气不错，我的金矿升到了三级，兵营里也有了新的士兵，"
      "城墙"
      "还没有修好，请各位邻居手下留情，不要在夜里来攻打我的城堡。");
  run(0.5f);
  picture("chat");
  pressChat();
  picture("chat_strip_full");
  pressChat();
  tap(speaker("早上好"));
  see("加为好友");
  picture("chat_name_menu");
  tap(see("查看详情"));
  run(1);
  waitUntilFree();
  picture("player_card");
  any<FriendInfoLayer>()->close();
  run(0.5f);
  tap(speaker("早上好"));
  tap(see("私聊"));
  run(0.2f);
  picture("chat_private");
  pressChat();

  openFriends();
  picture("friends_none");
  tap(see("添加好友"));
  run(0.5f);
  waitUntilFree();
  picture("add_friend");
}

TEST_P(FriendsTour, ANeighbourAnswersInTheChat) {
  enterCity();
  tap(speaker("早上好"));
  tap(see("私聊"));
  // The chat is still folded, so choosing a private talk just asks the player to open it.
  see("请展开聊天窗口进行私聊");
  confirm();
  pressChat();
  tap(see("私聊"));
  // Private talk is selected but nobody has been chosen, so the message is turned down with a
  // hint.
  say("有人吗");
  see("请选择玩家进行私聊");
  tap(see("全部"));
  tap(speaker("早上好"));
  // The words "私聊" also stand on the chat's own tab; looking beside "查看详情" picks the entry in the
  // name menu.
  tap(beside(see("查看详情"), "私聊"));
  say("你好[1]");
  see("说]");
  // The square brackets are dropped: "你好[1]" is shown as "你好1".
  see("你好1");
  skip(10);
  see("你好，邻居！");
  picture("chat_answer");

  // What he types when the connection breaks stays, and so does what was said.
  tap(any<EditBox>());
  type("还在吗");
  // The weak reference empties when the old chat is destroyed. Together with the check for a new
  // one, it tells a reloaded city from the one before the break.
  const Weak<TotalChatLayer> chat = any<TotalChatLayer>();
  NetCenter::sharedNetCenter()->close();
  press(SDLK_RETURN);
  ASSERT_TRUE(waitFor([&] { return !chat && any<TotalChatLayer>(); }, 30)) << "the city is loaded anew";
  see("你好，邻居！");
  EXPECT_EQ(any<EditBox>(5)->getText(), "还在吗");
  // The kept text is sent by pressing return once more, and this time the box is emptied.
  tap(any<EditBox>());
  press(SDLK_RETURN);
  see("说]");
  see("还在吗");
  EXPECT_EQ(any<EditBox>()->getText(), "");

  // The world tab must leave out what was said in private.
  tap(see("世界"));
  EXPECT_FALSE(mentioning("你好，邻居！"));
  pressChat();
  see("早上好");
  tap(tagged<MenuItem>(10, 5));
  ASSERT_TRUE(any<WorldMapLayer>(5));
}

TEST_P(FriendsTour, TheCardTellsHowAPlayerStands) {
  order("world", R"({"newPlayer": {"city": {"5020": 0}, "effects": []}})");  // no newcomer, who begins no war
  enterCity();
  const std::string own = std::to_string(GeneralDataManage::sharedInstance()->GetPlayID());
  // War and collection are set up through the server before the restart, so the cards later show
  // them as loaded state.
  netModule<BarbackNetModule>()->CTS_DeclareWar(1000010);
  see("宣战成功", 5);
  netModule<BarbackNetModule>()->CTS_StoragePlayer(1000009);
  see("收藏玩家成功", 5);
  order("world", R"({"players": {"1000005": {"city": {"5020": 2}}},
                     "alliances": {"1": {"president": 1000006, "managers": [], "members": [)" +
                     own + R"(]}}})");
  restart();
  enterCity();
  // Finds the title "宣战" on the card and asks its parent, the menu item, whether it can be
  // pressed.
  const auto mayAttack = [this] {
    const auto* title = beside(any<FriendInfoLayer>(), "宣战");
    return dynamic_cast<MenuItem*>(title->getParent())->isEnabled();
  };
  // One player for each state a card can show here, with the words expected on it. An ally, a
  // protected player, one already at war, oneself and an unknown id can't be attacked. 1000009
  // stands last because the tap after the loop needs that card open.
  const std::pair<int, const char*> players[] = {{1000006, "盟友"},          {1000005, "免战"},
                                                 {1000010, "已宣战"},        {StringToInteger(own), "自己"},
                                                 {1999999, "player1999999"}, {1000009, "正常"}};
  for (const auto& [player, state] : players) {
    FriendInfoLayer::show(player);
    see(state);
    waitUntilFree();
    EXPECT_EQ(mayAttack(), player == 1000009) << state;
  }
  tap(see("收藏"));
  EXPECT_TRUE(waitFor([] { return playerData<PlayMilitaryRelation>()->checkPlayInCollection(1000009); }));
}

TEST_P(FriendsTour, TwoPlayersBecomeFriendsTalkAndPart) {
  enterCity();
  const int own = GeneralDataManage::sharedInstance()->GetPlayID();
  // A second player without a screen, who speaks the protocol directly.
  TestClient bo(LOGIN_PORT);
  bo.enter();
  bo.tell(0x1012, 3, "Bo", u8(1), u8(3));
  // Reads on until the wanted message arrives and throws away those before it, so messages must be
  // awaited in the order they come.
  const auto hear = [&bo](int group, int action) {
    for (;;) {
      CommandMessage message = bo.next();
      if (message.Cmd() == group && message.Action() == action) return message;
    }
  };

  openFriends();
  see("当前没有好友");
  tap(see("添加好友"));
  run(0.5f);
  waitUntilFree();
  const auto askBo = [&] {
    // "添加好友" is also the button in the window behind; the one beside the input box sends the
    // request.
    tap(beside(any<EditBox>(), "添加好友"));
    see("成功发送好友请求!");
    confirm();
  };
  tap(any<EditBox>());
  type(std::to_string(bo.player));
  press(SDLK_RETURN);
  askBo();
  // The last value is the answer: 0 refuses, 1 accepts. After the refusal Bo waits for the
  // server's reply, so that the second request can't overtake it.
  bo.tell(0x1006, 15, bo.player, own, u8(0));
  hear(0x1006, 16);
  askBo();
  any<AddFriendLayer>()->close();
  run(0.5f);
  see("当前没有好友");
  bo.tell(0x1006, 15, bo.player, own, u8(1));
  see("Bo");
  picture("friends");
  tap(any<SinglePlayerLayer>());
  see(std::to_string(bo.player));
  run(0.5f);
  any<FriendInfoLayer>()->close();
  run(0.5f);
  tap(see("编辑"));
  // In editing mode a tap on a friend asks about deleting, where before it opened the card.
  tap(any<SinglePlayerLayer>());
  see("确定删除该玩家?");
  confirm();
  see("当前没有好友");
  EXPECT_FALSE(playerData<FriendInfoDataManage>()->GetFriendInfo(bo.player));
  any<FriendLayer>()->close();
  run(0.5f);

  bo.tell(0x100b, 1, u8(ChatSystem), 0, "", "Bo," + std::to_string(bo.player) + ",高级红宝石,21014", 111);
  bo.tell(0x100b, 1, u8(ChatWorld), bo.player, "Bo", "hello", i16(0));
  see("hello");
  picture("chat_strip_news");
  pressChat();
  tap(see("高级红宝石"));
  run(0.3f);
  picture("chat_news");
  run(3);
  tap(speaker("hello"));
  tap(beside(see("查看详情"), "私聊"));
  say("psst");
  CommandMessage heard;
  // The reads in the condition move through the message, and || keeps them in order: first the
  // byte that must be 1, then the channel. When the loop ends, the next unread field is the
  // sender's id.
  while (heard.Cmd() != 0x100b || heard.ReadByte() != 1 || heard.ReadUByte() != ChatPrivate)
    heard = bo.next();
  EXPECT_EQ(heard.ReadInt(), own);
}

TEST_P(FriendsTour, WhoIsNoFriendAnyMoreCantBeDeleted) {
  enterCity();
  playerData<FriendInfoDataManage>()->RequestAddFriend(1000005);
  see("成功发送好友请求!");
  confirm();
  openFriends();
  const std::string own = std::to_string(GeneralDataManage::sharedInstance()->GetPlayID());
  // Taken off the server's list while the client still shows the friend, so the deletion fails and
  // the window must then catch up.
  order("world", R"({"players": {")" + own + R"(": {"friends": {"players": []}}}})");
  tap(see("编辑"));
  tap(any<SinglePlayerLayer>(5));
  see("确定删除该玩家?");
  confirm();
  see("删除玩家失败");
  confirm();
  see("当前没有好友");
}

TEST_P(FriendsTour, TheStripOfFriendsSlidesInAndOut) {
  enterCity();
  playerData<FriendInfoDataManage>()->RequestAddFriend(1000005);
  see("成功发送好友请求!");
  confirm();
  int chosen = 0;
  Node* scene = Director::shared()->getRunningScene();
  FriendListLayer* strip = FriendListLayer::create(call(scene, [&chosen](int player) { chosen = player; }));
  scene->addChild(strip, 10);
  strip->appear();
  run(0.5f);
  waitUntilFree();
  picture("friend_strip");
  tap(any<SinglePlayerLayer>(5));
  EXPECT_EQ(chosen, 1000005);
  // A tap away from the strip sends it back out.
  tap({240, 200});
  run(0.5f);
  EXPECT_FALSE(any<SinglePlayerLayer>());

  // Stores the negated id, so a value left over from the strip can't pass for the picker's answer.
  EmailFriendListLayer::create(call(scene, [&chosen](int player) { chosen = -player; }))->open();
  run(0.5f);
  picture("friend_picker");
  tap(any<SinglePlayerLayer>());
  run(0.5f);
  EXPECT_EQ(chosen, -1000005);
  EXPECT_FALSE(any<EmailFriendListLayer>());
}
