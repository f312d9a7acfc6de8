// The game's connection and the stand-in server, each against the other.

#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"
#include "tests/server/ServerTest.h"

namespace {

struct StandInTest : ServerTest {
  StandInTest() {
    center->setCommandHandler([this](NetCmdStr* record) { received.push_back(*record->message); });
  }
  ~StandInTest() override { NetCenter::releaseNetCenter(); }

  bool connect() {
    center->connectHost("127.0.0.1", server->game().port());
    return reaches(kNetConnected);
  }
  bool reaches(int state) {
    return waitFor([&] { return center->getState() == state; }, [] {});
  }
  // Sends the fields in the order of the arguments, since the body has no names for them. The
  // target is the current `player`, which is 0 before the first login.
  template <class... Fields>
  bool tell(uint16_t group, uint16_t action, const Fields&... fields) {
    CommandMessage command(group);
    command.PutAction(action).SetTargetID(player);
    (write(command, fields), ...);
    return center->sendCmd(command, true);
  }
  bool receives(size_t count) {
    return waitFor([&] { return received.size() >= count; }, [&] { center->handleLoop(0); });
  }
  // Logs in with two requests: the first answer gives the player and a key, and the second request
  // sends both back. `received` is emptied first, because the answers are found by their position.
  // The answer to the second must begin with a 1.
  bool logIn() {
    received.clear();
    Login login;
    login.set_playerid(player);
    if (!tell(0x1001, 1, login) || !receives(1) || !ReadLogin(received[0], login)) return false;
    player = login.playerid();
    return tell(0x1004, 1, login.playerid(), login.key()) && receives(2) && received[1].ReadByte() == 1;
  }

  std::vector<CommandMessage> received;
  NetCenter* center = NetCenter::sharedNetCenter();
  // Kept from one login to the next, so that a reconnecting client asks for the same player again.
  int player = 0;
};

}  // namespace

TEST_F(StandInTest, ALoginThatArrivesByteByByte) {
  server->game().misbehave({.pieces = 1});
  ASSERT_TRUE(connect());
  EXPECT_TRUE(logIn());
}

TEST_F(StandInTest, NoneOfManyCommandsIsLostOrReordered) {
  constexpr int kCount = 100000;
  ASSERT_TRUE(connect() && logIn());
  received.clear();
  // The number `i` comes back in the answer after a byte 1, so a lost or exchanged command shows
  // at its position. Nothing is pumped until all are sent.
  for (int i = 0; i < kCount; ++i) ASSERT_TRUE(tell(0x100c, 11, i, 0));
  ASSERT_TRUE(receives(kCount));
  for (int i = 0; i < kCount; ++i) {
    EXPECT_EQ(received[i].ReadByte(), 1);
    ASSERT_EQ(received[i].ReadInt(), i);
  }
}

TEST_F(StandInTest, HeartbeatsKeepAnIdleConnection) {
  ASSERT_TRUE(connect() && logIn());
  const NetPortStr* connection = center->findNPofType(0);
  for (int i = 0; i < 4; ++i) {
    skipNetSeconds(25);
    // After the skip the silence is at least 25 seconds, and it falls below that only when
    // something arrives. Four rounds make 100 seconds, more than the 71 that end a silent
    // connection below.
    ASSERT_TRUE(waitFor([&] { return connection->receiveSilence() < 25; }, [&] { center->handleLoop(0); }));
  }
  EXPECT_EQ(center->getState(), kNetConnected);
  server->game().misbehave({.silent = true});
  skipNetSeconds(71);
  center->handleLoop(0);
  EXPECT_EQ(center->getState(), kNetDisconnected);
}

TEST_F(StandInTest, AServerThatFailsTwiceIsReachedTheThirdTime) {
  // Each kind of failure is set for two connections. The lengths 7 and 9000 lie on either side of
  // the 32 to 8192 bytes that a packet may have.
  for (const server::Misbehaviour& order : {server::Misbehaviour{.close = true, .times = 2},
                                            {.cut = 0, .times = 2},
                                            {.cut = 50, .times = 2},
                                            {.length = 7, .times = 2},
                                            {.length = 9000, .times = 2}}) {
    server->game().misbehave(order);
    for (int i = 0; i < 2; ++i) {
      center->connectHost("127.0.0.1", server->game().port());
      // The result is ignored, since the server may end the connection before or after the
      // request; what counts is that the end is noticed.
      reaches(kNetConnected) && tell(0x1001, 1, Login());
      EXPECT_TRUE(reaches(kNetDisconnected));
    }
    EXPECT_TRUE(connect() && logIn());
    // Needed before the next kind, because `connectHost` does nothing while a connection stands.
    center->close();
  }
}

TEST_F(StandInTest, LateAnswersComeAllTheSame) {
  server->game().misbehave({.late = 300});
  ASSERT_TRUE(connect());
  const auto begin = std::chrono::steady_clock::now();
  EXPECT_TRUE(logIn());
  // A login waits for two answers, one after the other, each 300 ms late.
  EXPECT_GE(std::chrono::steady_clock::now() - begin, std::chrono::milliseconds(600));
}

TEST_F(StandInTest, ReconnectingLeavesNothingBehind) {
  // One thread left behind by each of the 100 connections would exceed the allowance of 50.
  constexpr int kTimes = 100, kOwnThreads = 50;  // those of the web host may still be starting
  ASSERT_TRUE(connect() && logIn());
  const int first = player;
  const size_t threads = entries("/proc/self/task"), descriptors = entries("/proc/self/fd");
  for (int i = 0; i < kTimes; ++i) {
    center->close();
    ASSERT_TRUE(connect() && logIn());
    ASSERT_EQ(player, first);
  }
  EXPECT_TRUE(waitFor([&] { return entries("/proc/self/task") <= threads + kOwnThreads; }, [] {}));
  EXPECT_TRUE(waitFor([&] { return entries("/proc/self/fd") <= descriptors; }, [] {}));
}
