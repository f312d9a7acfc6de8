/*
 * Runs the manager of several tagged connections against two local servers, with a delegate that
 * records what it is told. Sockets are opened and commands written by tag, and `handleLoop` then
 * passes on states and commands to the delegates. The framing is the one with the high byte of the
 * size first. The manager is a single instance, so each test purges it at its end.
 */
#include "PublicFrame/NetworkFramework/SocketManage/SocketManage.h"

#include <gtest/gtest.h>

#include "Bytes.h"
#include "Peer.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"

namespace {

struct Module : CmdHandleDelegate {
  void cmdHandle(CommandMessage* message) override {
    // Only tag and number are kept, which is enough to tell the order and the connection.
    commands.emplace_back(message->getTag(), message->Cmd());
    // Removes itself in the middle of a call from the manager, which must bear that.
    if (leaves) SocketManage::Instance()->removeDelegate(this);
  }
  void notifySocketState(const char*, int, int tag, const char*, int state) override {
    states.emplace_back(tag, state);
  }
  bool leaves = false;
  std::vector<std::pair<int, int>> commands, states;
};

struct Sockets : testing::Test {
  Sockets() { manage->addDelegate(module); }
  ~Sockets() override { SocketManage::purgeInstance(); }

  bool runUntil(const std::vector<std::pair<int, int>>& seen, size_t count) {
    return waitFor([&] { return seen.size() >= count; }, [&] { manage->handleLoop(0); });
  }
  bool send(int tag, uint16_t cmd) {
    CommandMessage command(cmd);
    return manage->writeCmdIntoWriteBuffer(command.setTag(tag));
  }

  SocketManage* manage = SocketManage::Instance();
  eng::Ref<Module> module = new Module();
  Peer peers[2];
};

using Pairs = std::vector<std::pair<int, int>>;

}  // namespace

TEST_F(Sockets, CommandsFollowTheirTags) {
  // The tag is also the index of the peer, so a command on the wrong connection shows.
  for (int tag : {0, 1}) {
    manage->newSocket("127.0.0.1", peers[tag].port(), tag);
    peers[tag].accept();
  }
  ASSERT_TRUE(runUntil(module->states, 2));
  EXPECT_TRUE(send(1, 0x1001));
  EXPECT_TRUE(send(0, 0x1002));
  // No socket has tag 2.
  EXPECT_FALSE(send(2, 0x1003));
  EXPECT_EQ(peers[1].receive(32), bytes("00 20 00 00 01 00 00 00 01 10") + zeros(22));
  EXPECT_EQ(peers[0].receive(32), bytes("00 20 00 00 01 00 00 00 02 10") + zeros(22));

  // 0x38 = 56 = 8 + 2 * 24: two commands in one packet. The wait ends right after the pass that
  // delivers the first, so the second must still be queued.
  peers[1].send(bytes("00 38 00 00 02 00 00 00") + wireCommand(7, 2) + wireCommand(8, 2));
  ASSERT_TRUE(waitFor([&] { return module->commands.size() == 1; }, [&] { manage->handleLoop(0); }));
  EXPECT_EQ(manage->cmdVectorSize(), 1u);
  manage->handleLoop(0);
  EXPECT_EQ(module->commands, (Pairs{{1, 7}, {1, 8}})) << "one in each pass";

  skipNetSeconds(7);
  manage->handleLoop(0);
  EXPECT_EQ(peers[0].receive(32), bytes("00 20 00 00 01 00 00 00") + zeros(24));
}

TEST_F(Sockets, StatesAreTold) {
  manage->newSocket("127.0.0.1", peers[0].port(), 5);
  peers[0].accept();
  ASSERT_TRUE(runUntil(module->states, 1));
  // 0x1f is 31, one less than the least size.
  peers[0].send(bytes("00 1f") + zeros(29));  // smaller than any packet
  ASSERT_TRUE(runUntil(module->states, 2));
  manage->newSocket("no such host", 1, 5);
  ASSERT_TRUE(runUntil(module->states, 3));
  EXPECT_EQ(module->states,
            (Pairs{{5, kSocketConnected}, {5, kSocketDisconnected}, {5, kSocketConnectFailed}}));
}

TEST_F(Sockets, DelegatesComeAndGo) {
  const eng::Ref<Module> second = new Module();
  manage->addDelegate(second);
  // Added twice, but each command must come once. `module` leaves at the first command, and that
  // must not make `second` miss any.
  manage->addDelegate(second);
  module->leaves = true;
  manage->newSocket("127.0.0.1", peers[0].port(), 5);
  peers[0].accept();
  peers[0].send(bytes("00 38 00 00 02 00 00 00") + wireCommand(7, 2) + wireCommand(8, 2));
  ASSERT_TRUE(runUntil(second->commands, 2));
  EXPECT_EQ(module->commands.size(), 1u);
  EXPECT_EQ(second->commands, (Pairs{{5, 7}, {5, 8}}));
}
