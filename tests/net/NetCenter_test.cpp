/*
 * Drives the client's connection over a real socket on this machine and checks both the bytes it
 * sends and the commands it hands on. The state changes by itself, so tests just poll it, while
 * received commands reach the handler when `handleLoop` is pumped. A packet starts with its length
 * and its number of commands, 4 bytes each, and every command has a 24-byte head; so 32 bytes is
 * the least and 8192 the most. Time limits are tested by moving the clock with `skipNetSeconds`
 * instead of waiting.
 */
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"

#include <gtest/gtest.h>

#include "Bytes.h"
#include "Peer.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"

namespace {

// 0x20 = 32 bytes: the packet's head and one command whose own head is all zeros.
const std::string kHeartbeat = bytes("20 00 00 00 01 00 00 00") + zeros(24);

struct Connection : testing::Test {
  Connection() {
    center->setCommandHandler([this](NetCmdStr* record) { received.push_back(*record->message); });
  }
  // Runs before the members are destroyed, so the handler can't append to a `received` that is
  // gone.
  ~Connection() override { NetCenter::releaseNetCenter(); }

  // A failed assertion in here only leaves this helper; the test that called it goes on.
  void connect() {
    center->connectHost("127.0.0.1", peer.port());
    peer.accept();
    ASSERT_TRUE(reaches(kNetConnected));
  }
  bool reaches(int state) {
    return waitFor([&] { return center->getState() == state; }, [] {});
  }
  bool receives(size_t count) {
    return waitFor([&] { return received.size() >= count; }, [&] { center->handleLoop(0); });
  }
  bool send(uint16_t cmd, int body = 0) {
    CommandMessage message(cmd);
    message.PutAction(1).WriteInt(body);
    return center->sendCmd(message, true);
  }

  Peer peer;
  std::vector<CommandMessage> received;
  NetCenter* center = NetCenter::sharedNetCenter();
};

}  // namespace

TEST_F(Connection, CarriesCommandsBothWays) {
  EXPECT_EQ(center->getState(), kNetNone);
  EXPECT_FALSE(send(1));
  connect();
  EXPECT_TRUE(send(0x1008, 5));
  EXPECT_EQ(peer.receivePacket(),
            bytes("24 00 00 00 01 00 00 00"
                  "08 10 01 00 00 00 00 00 05 00 05 00 00 00 00 00 00 00 00 00 04 00 00 00"
                  "05 00 00 00"));

  // The first packet counts three commands, but the middle one is the zero command of a heartbeat
  // and must not reach the handler. So 1, 3 and 5 arrive.
  peer.send(wirePacket(3, wireCommand(1, 2, "a") + wireCommand(0, 0) + wireCommand(3, 4)) +
            wirePacket(1, wireCommand(5, 6)));
  ASSERT_TRUE(receives(3));
  EXPECT_EQ(received[0].ReadByte(), 'a');
  EXPECT_EQ(received[1].Cmd(), 3);
  EXPECT_EQ(received[2].Cmd(), 5);
}

TEST_F(Connection, ARequestDoesntWaitUntilTheLastOneIsAcknowledged) {
  using Clock = std::chrono::steady_clock;
  connect();
  Clock::duration fastest = std::chrono::seconds(1);
  for (int attempt = 0; attempt < 5; ++attempt) {
    // Asked for anew in each round, since the system doesn't keep this setting for good. If small
    // packets were held back until the last one is acknowledged, the second would take about 40
    // ms. The fastest of five rounds counts, so one slow moment of the machine doesn't fail the
    // test.
    peer.acknowledgeLate();
    send(1);
    peer.receivePacket();
    const auto sent = Clock::now();
    send(2);
    peer.receivePacket();
    fastest = std::min(fastest, Clock::now() - sent);
  }
  EXPECT_LT(fastest, std::chrono::milliseconds(20));
}

TEST_F(Connection, WhatTheLastOneLeftUnreadIsNotHandedOn) {
  connect();
  peer.send(wirePacket(1, wireCommand(1, 2)));
  peer.close();
  // Waits without pumping `handleLoop`, so command 1 is still unread when the next connection
  // begins.
  ASSERT_TRUE(reaches(kNetDisconnected));
  connect();
  peer.send(wirePacket(1, wireCommand(3, 4)));
  ASSERT_TRUE(receives(1));
  EXPECT_EQ(received[0].Cmd(), 3);
}

TEST_F(Connection, APacketMayArriveByteByByte) {
  connect();
  for (const char byte : wirePacket(1, wireCommand(1, 2, "abc"))) {
    peer.send(std::string(1, byte));
    std::this_thread::yield();
  }
  ASSERT_TRUE(receives(1));
  EXPECT_EQ(received[0].BytesLeft(), 3);
}

TEST_F(Connection, ABadPacketIsDroppedAsAWhole) {
  connect();
  skipNetSeconds(60);
  // The second command claims 9 bytes of body and has none. The first one is sound, but must not
  // be handed on either; the connection itself goes on with the next packet.
  peer.send(wirePacket(2, wireCommand(1, 2) + wireCommand(1, 2, "", 9)));
  peer.send(wirePacket(1, wireCommand(3, 4)));
  ASSERT_TRUE(receives(1));
  EXPECT_EQ(received[0].Cmd(), 3);
}

TEST_F(Connection, ALengthThatCanBeNoPacketClosesIt) {
  // Just below the least and above the most, and two values that are negative as signed numbers.
  // The zeros that follow make 64 bytes, so no refusal can come from a lack of data.
  for (uint32_t length : {0u, 16u, 31u, 8193u, 0x80000000u, 0xFFFFFFFFu}) {
    connect();
    peer.send(wireNumber(length) + zeros(60));
    EXPECT_TRUE(peer.closed()) << length;
    EXPECT_TRUE(reaches(kNetDisconnected)) << length;
  }
  connect();
  // 32 bytes of heads and 8160 of body make exactly 8192, which is still accepted.
  peer.send(wirePacket(1, wireCommand(1, 2, zeros(8192 - 32))));
  EXPECT_TRUE(receives(1));
}

TEST_F(Connection, AnIdleOneIsKeptAliveAndASilentOneClosed) {
  connect();
  skipNetSeconds(10);
  center->handleLoop(0);
  skipNetSeconds(6);
  center->handleLoop(0);
  // After 10 and then 16 idle seconds, three passes make one heartbeat altogether: the next thing
  // the peer reads is command 7.
  center->handleLoop(0);
  EXPECT_EQ(peer.receive(32), kHeartbeat);
  EXPECT_TRUE(send(7));
  EXPECT_EQ(peer.receivePacket().substr(8, 2), bytes("07 00")) << "one heartbeat only";

  skipNetSeconds(40);
  center->handleLoop(0);
  EXPECT_EQ(center->getState(), kNetConnected);
  EXPECT_EQ(peer.receive(32), kHeartbeat);
  // The peer has now been silent for 10 + 6 + 40 + 15 = 71 seconds; at 56 the connection still
  // held. What the client itself sends doesn't prolong it. `closed` would return false if it could
  // read even one byte, so a last heartbeat would show.
  skipNetSeconds(15);
  center->handleLoop(0);
  EXPECT_EQ(center->getState(), kNetDisconnected);
  EXPECT_TRUE(peer.closed()) << "and no heartbeat before";
}

TEST_F(Connection, RefusesWhatCannotGo) {
  connect();
  CommandMessage largest(1), large(1), broken(1);
  // A binary field takes 2 bytes for its size: 32 + 2 + 8158 = 8192 just fits, and one byte more
  // doesn't. 65536 is one more than those 2 bytes can count.
  largest.WriteBinary(zeros(8192 - 34).data(), 8192 - 34);
  large.WriteBinary(zeros(8192 - 33).data(), 8192 - 33);
  broken.WriteBinary(zeros(65536).data(), 65536);
  EXPECT_TRUE(center->sendCmd(largest, true));
  EXPECT_FALSE(center->sendCmd(large, true));
  EXPECT_FALSE(center->sendCmd(broken, true));
  EXPECT_EQ(peer.receivePacket().size(), 8192u);
}

TEST_F(Connection, ManyCommandsArriveInOrder) {
  constexpr int kCount = 100000;
  connect();
  std::thread echo([&] {
    for (int commands = 0; commands < kCount;) {
      const std::string packet = peer.receivePacket();
      // Commands may share a packet, so the echo adds up the number in each head instead of
      // counting packets.
      commands += *reinterpret_cast<const int*>(packet.data() + 4);
      peer.send(packet);
    }
  });
  for (int i = 0; i < kCount; ++i) ASSERT_TRUE(send(1, i));
  EXPECT_TRUE(receives(kCount));
  echo.join();
  ASSERT_EQ(received.size(), size_t{kCount});
  for (int i = 0; i < kCount; ++i) ASSERT_EQ(received[i].ReadInt(), i);
}

TEST_F(Connection, AFloodEndsItBeforeItFillsTheMemory) {
  // 340 commands of 24 bytes and the head make 8168 bytes, a valid packet. 4000 of them are over
  // 32 MB, sent while nobody pumps `handleLoop`.
  constexpr size_t kPackets = 4000, kCommands = 340;
  std::string commands;
  for (int i = 0; i < int(kCommands); ++i) commands += wireCommand(1, 2);
  connect();
  for (size_t i = 0; i < kPackets; ++i) peer.send(wirePacket(kCommands, commands));
  EXPECT_TRUE(
      waitFor([&] { return center->getState() == kNetDisconnected; }, [&] { center->handleLoop(0); }));
  EXPECT_LT(received.size(), kPackets * kCommands / 2);

  connect();
  peer.send(wirePacket(1, wireCommand(3, 4)));
  // Looks at the last command, as the number that came through before the end isn't known.
  EXPECT_TRUE(waitFor([&] { return received.back().Cmd() == 3; }, [&] { center->handleLoop(0); }));
}

TEST_F(Connection, WhatIsUnsentWhenItEndsIsDropped) {
  connect();
  CommandMessage large(1);
  large.WriteBinary(zeros(8000).data(), 8000);
  // The peer reads none of these 16 MB, so `sendCmd` has to queue them and return. The next
  // connection must start with command 3, not with this rest.
  for (int i = 0; i < 2000; ++i) ASSERT_TRUE(center->sendCmd(large, true));  // more than the system takes
  center->close();
  EXPECT_EQ(center->getState(), kNetDisconnected);
  EXPECT_FALSE(send(2));
  connect();
  EXPECT_TRUE(send(3));
  EXPECT_EQ(peer.receivePacket().substr(8, 2), bytes("03 00"));
}

TEST_F(Connection, ThePeersLastPacketArrivesWhileCommandsGoOut) {
  for (int i = 0; i < 100; ++i) {
    received.clear();
    connect();
    std::thread end([&] {
      peer.receivePacket();
      peer.send(wirePacket(1, wireCommand(9, 10)));
      peer.close();
    });
    // Sends until the connection has ended, without pumping. A failing send must not cost the
    // packet that had already come in, and a single pass afterwards has to deliver it. The race is
    // repeated 100 times.
    while (send(1)) {
    }
    end.join();
    center->handleLoop(0);
    ASSERT_EQ(received.size(), 1u) << i;
  }
}

TEST_F(Connection, EndsAreTold) {
  connect();
  center->connectHost("127.0.0.1", 1);
  EXPECT_EQ(center->getState(), kNetConnected) << "the second attempt is ignored";
  peer.close();
  EXPECT_TRUE(reaches(kNetDisconnected));

  center->connectHost("no such host", 1);
  EXPECT_TRUE(reaches(kNetDisconnected));
  center->connectHost(nullptr, 1);
  EXPECT_EQ(center->getState(), kNetDisconnected);
}

TEST_F(Connection, ReconnectingLeavesNothingBehind) {
  const size_t threads = entries("/proc/self/task");
  const auto threadsEnd = [&] {
    return waitFor([&] { return entries("/proc/self/task") <= threads; }, [] {});
  };
  connect();
  center->close();
  ASSERT_TRUE(threadsEnd());
  peer.close();
  // Opened before the descriptors are counted, so that it belongs to the starting value.
  const Peer busy;
  const size_t descriptors = entries("/proc/self/fd");
  for (int i = 0; i < 50; ++i) {
    connect();
    // The two sides take turns in closing first.
    if (i % 2) center->close();
    peer.close();
    ASSERT_TRUE(reaches(kNetDisconnected));
    center->connectHost("127.0.0.1", busy.port());  // nobody accepts these
    center->close();
  }
  EXPECT_TRUE(threadsEnd());
  NetCenter::releaseNetCenter();
  EXPECT_TRUE(waitFor([&] { return entries("/proc/self/fd") <= descriptors; }, [] {}));
}

TEST_F(Connection, ATXPortHasTheSizeTheOtherWayRound) {
  center->connectNetPort(3, true, "127.0.0.1", peer.port());
  peer.accept();
  ASSERT_TRUE(waitFor([&] { return center->getNPState(3) == kNetConnected; }, [] {}));
  CommandMessage message(0x1001);
  EXPECT_TRUE(center->sendCmdToNetPort(3, message, true));
  // Here the size comes with its high byte first, 00 20, while the number of commands stays low
  // byte first. The answer's 00 21 is 33: both heads and one byte of body.
  EXPECT_EQ(peer.receive(32), bytes("00 20 00 00 01 00 00 00 01 10") + zeros(22));
  peer.send(bytes("00 21 00 00 01 00 00 00") + wireCommand(1, 2, "x"));
  ASSERT_TRUE(receives(1));
  EXPECT_EQ(received[0].BytesLeft(), 1);

  center->closeNetPort(3);
  center->connectNetPort(3, false, "127.0.0.1", peer.port());
  peer.accept();
  ASSERT_TRUE(waitFor([&] { return center->getNPState(3) == kNetConnected; }, [] {}));
  EXPECT_TRUE(center->sendCmdToNetPort(3, message, true));
  EXPECT_EQ(peer.receive(4), bytes("20 00 00 00")) << "the next connection may have the other framing";
}
