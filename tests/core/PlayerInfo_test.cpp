/*
 * Checks how public records of players are asked for, matched with their requests and stored.
 * PlayerInfoQueueDataManage sends ids to a local peer over a real connection, but the answers are
 * put straight into PlayerInfoModule, so a test decides when they come. Answers carry no mark of
 * their request, so the oldest open one is taken to be meant. Records end up in
 * GamePlayerInfoManage, cut to the lengths it keeps.
 */
#include <gmock/gmock.h>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/PlayerInfoModule/PlayerInfoModule.h"
#include "GameClass/SubModule/PlayerInfoModule/PlayerInfoQueueDataManage.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "tests/net/Peer.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Window : eng::Object, PlayerInfoQueueInitDelegate {
  void PlayerInfoQueueInitComplete(const std::vector<int>& ids) override { answered = ids; }
  void PlayerInfoQueueInitError(const std::vector<int>& ids) override { failed = ids; }
  std::vector<int> answered, failed;
};

/// Player 500, connected to a server that answers when the test says so.
struct PublicRecords : testing::Test {
  PublicRecords() {
    GeneralDataManage::sharedInstance()->SetPlayerID(500);
    GeneralDataManage::sharedInstance()->addManager(new GamePlayerInfoManage);
    SocketModule::SharedIntance()->addManager(new PlayerInfoModule);
    NetCenter::sharedNetCenter()->connectHost("127.0.0.1", peer_.port());
    peer_.accept();
    // Connecting takes a while, and a request made before it is done would fail for want of a
    // connection.
    EXPECT_TRUE(waitFor([] { return NetCenter::sharedNetCenter()->getState() == kNetConnected; }, [] {}));
  }
  // The connection goes first, so that nothing can arrive for modules already destroyed.
  ~PublicRecords() override {
    NetCenter::releaseNetCenter();
    PlayerInfoQueueDataManage::DestroyInstance(1);
    SocketModule::DestoryIntance();
    GeneralDataManage::destroyInstance();
  }

  // The delegate is set before each request, since a request answers to the one set when it was
  // made.
  void ask(Window* window, const std::vector<int>& ids) {
    queue()->setDelegate(window);
    queue()->Request(ids);
  }
  /// Records with these ids and names.
  void answer(const std::map<int, std::string>& players) {
    // The fields must come in just this order and width, as nothing in the message names them. The
    // two shorts of -1 after the second zero int are the player's cell.
    CommandMessage message(0x1012);
    message.PutAction(21).WriteInt(int(players.size()));
    for (const auto& [id, name] : players) {
      message.WriteInt(id);
      message.WriteString(name);
      message.WriteByte(3);
      message.WriteString("十八骑士团与魔法师联盟");
      message.WriteByte(1);
      message.WriteShort(12);
      message.WriteInt(0);
      message.WriteByte(2);
      message.WriteInt(0);
      message.WriteShort(-1);
      message.WriteShort(-1);
      message.WriteByte(0);
      message.WriteShort(0);
      message.WriteShort(0);
      message.WriteInt(0);
      message.WriteByte(0);
      message.WriteString("");
    }
    netModule<PlayerInfoModule>()->cmdHandle(&message);
  }
  PlayerInfoQueueDataManage* queue() { return PlayerInfoQueueDataManage::GetsharedInstance(1); }
  PlayerInfo* known(int id) { return playerData<GamePlayerInfoManage>()->GetPlayInfo(id); }

  Peer peer_;
};

}  // namespace

TEST_F(PublicRecords, EachRequestTellsItsOwnListener) {
  const eng::Ref<Window> first = new Window, second = new Window;
  ask(first, {7, 8});
  ask(second, {9});
  // Nobody asked for 500, so the record is stored but doesn't use up the first request.
  answer({{500, "me"}});  // comes with a new role
  EXPECT_THAT(first->answered, IsEmpty());
  EXPECT_TRUE(known(500));

  answer({{7, "Bo"}});  // 8 doesn't exist
  // The listener gets the ids it asked for, 8 included, not those that came. So a window needn't
  // wait for a player who doesn't exist.
  EXPECT_THAT(first->answered, ElementsAre(7, 8));
  EXPECT_THAT(second->answered, IsEmpty());
  // With no record to go by, an empty answer settles the oldest request, here the one for 9.
  answer({});
  EXPECT_THAT(second->answered, ElementsAre(9));
}

TEST_F(PublicRecords, AClosedWindowHearsNothingAndALostOrRefusedRequestFails) {
  // The only Ref held here ends with this statement, so the answer comes when the window is gone
  // and must not reach it.
  ask(eng::Ref<Window>(new Window), {7});  // and closed
  answer({{7, "Bo"}});

  const eng::Ref<Window> window = new Window;
  ask(window, {8});
  CommandMessage refusal(0x1012);
  // One byte stands where an answer has a count of four, which tells a refusal from an empty
  // answer.
  refusal.PutAction(21).WriteByte(0);
  netModule<PlayerInfoModule>()->cmdHandle(&refusal);
  EXPECT_THAT(window->failed, ElementsAre(8));

  ask(window, {9});
  // Setting the module up again gives up the open request, whose answer can no longer come.
  netModule<PlayerInfoModule>()->initModule();
  EXPECT_THAT(window->failed, ElementsAre(9));
  NetCenter::sharedNetCenter()->close();
  ask(window, {10});
  EXPECT_THAT(window->failed, ElementsAre(10));
}

TEST_F(PublicRecords, FedIdsGoOutTenAtATime) {
  // 14 ids with 12 different values. 13 are sent, 10 and then 3, so one repeat is left out while
  // another still goes.
  std::vector<int> ids{5, 5, 7, 5};
  for (int id = 100; id < 110; ++id) ids.push_back(id);
  queue()->Feed(ids);
  queue()->Request();
  queue()->Request();  // not before the answer
  // Takes the next packet and reads one byte of its count, enough for numbers this small.
  const auto count = [this] { return int(peer_.receivePacket()[8 + 24]); };
  EXPECT_EQ(count(), 10);
  answer({{5, "Bo"}});
  queue()->Request();
  EXPECT_EQ(count(), 3);
}

TEST_F(PublicRecords, ARecordFillsAStubAndIsCutAtACharacter) {
  auto* players = playerData<GamePlayerInfoManage>();
  // Id 0 stands for no player: neither this call nor the record further down may create an entry,
  // so the count stays at 1.
  players->SetPlayerCoordinate(0, 1, 1);
  // Creates an entry with no more than a place, which the record then fills.
  players->SetPlayerCoordinate(7, 12, 34);
  EXPECT_EQ(known(7)->cellY, 34);
  answer({{7, std::string(70, 'x')}, {0, "nobody"}});
  EXPECT_EQ(players->GetPlayCount(), 1);
  EXPECT_EQ(known(7)->nickname, std::string(63, 'x'));
  // The name sent has 11 characters of 3 bytes. 8 of them, or 24 bytes, are kept.
  EXPECT_EQ(known(7)->allianceName, "十八骑士团与魔法");
  EXPECT_EQ(known(7)->cellX, -1);
}
