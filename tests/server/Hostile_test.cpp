#include <random>

#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"
#include "ServerTest.h"

namespace {

struct HostileTest : ServerTest {
  /// Whether others are served.
  void expectWorking() {
    TestClient other = client();
    other.enter();
    EXPECT_EQ(other.ask(0x1008, 1).ReadByte(), 1);
  }
};

}  // namespace

TEST_F(HostileTest, WhatIsNoPacketEndsTheConnection) {
  const std::string command = wireCommand(0, 0);
  for (const std::string& packet :
       {wireNumber(0) + command, wireNumber(31) + wireNumber(1) + command, wireNumber(8193) + wireNumber(1) + command,
        wireNumber(0xFFFFFFFF) + wireNumber(1) + command, wirePacket(0, command), wirePacket(2, command),
        wirePacket(0x80000000, command), wirePacket(1, wireCommand(0, 0, "", 0xFFFFFFF0)),
        wirePacket(1, command + "x")}) {
    TestClient wire = client();
    wire.send(packet);
    EXPECT_TRUE(wire.closed());
  }
  TestClient unfinished = client();
  unfinished.send(wireNumber(8192) + wireNumber(1));
  expectWorking();
}

TEST_F(HostileTest, NoPlayerActsAsAnother) {
  TestClient victim = client(), wire = client();
  victim.enter();
  wire.enter();
  const int own = wire.player;
  wire.player = victim.player;
  EXPECT_EQ(wire.ask(0x1012, 5, u8(9)).ReadByte(), 0) << "named in the header";
  wire.player = own;
  EXPECT_EQ(wire.ask(0x1006, 1, victim.player, 0, 100).ReadByte(), 0) << "named in the body";
  EXPECT_EQ(wire.ask(0x1006, 1, own, 0, 100).ReadByte(), 1);
}

TEST_F(HostileTest, StrangersLockNobodyOut) {
  constexpr size_t kMostClients = 500;
  std::vector<TestClient> strangers;
  while (strangers.size() < kMostClients) {
    strangers.push_back(client());
    strangers.back().account(0x1001, server::Account::Guest);
  }
  expectWorking();
  EXPECT_TRUE(strangers.front().closed()) << "the oldest made room";
  EXPECT_EQ(server->game().use([](server::World& world) { return world.players.size(); }), 1)
      << "who isn't checked is no player";
  EXPECT_EQ(strangers.back().account(0x1001, server::Account::Guest).actiontype(), 1);
}

/// Any command with any body, for all groups and then some: the server goes on, and nobody else is touched.
TEST_F(HostileTest, GarbageHarmsNobody) {
  TestClient victim = client();
  victim.enter();
  victim.close();
  server->game().use([&](server::World& world) {  // what grows meanwhile is no harm
    PropertyMap& lord = world.player(victim.player)->lord;
    lord[Property::ActionPoints] = lord[Property::ActionPointCap];
  });
  const auto worldOfVictim = [&] {
    return server->game().use([&](server::World& world) {
      server::World one;
      one.players[victim.player] = *world.player(victim.player);
      one.players[victim.player].asOf = 0;
      return one.write();
    });
  };
  const std::string before = worldOfVictim();

  std::mt19937 random(7);
  const auto below = [&](uint32_t limit) { return random() % limit; };
  const auto garbage = [&](size_t most) {
    std::string body(below(most), '\0');
    for (char& byte : body) byte = static_cast<char>(below(3) ? below(4) : below(256));
    return body;
  };
  TestClient stranger = client();
  for (int i = 0; i < 2000; ++i) {
    std::string login = garbage(60);
    login = std::string(1, static_cast<char>(login.size())) + '\0' + login;
    stranger.send(wirePacket(1, wireCommand(0x1001 + below(2), 1, login)));
    stranger.next();
  }
  TestClient wire = client();
  wire.enter();
  for (int i = 0; i < 20000; ++i) {
    std::string body = garbage(40);
    if (below(2)) body = wireNumber(victim.player) + body;
    wire.send(wirePacket(1, wireNumber((0x1005 + below(25)) | below(160) << 16) + zeros(8) + wireNumber(wire.player) +
                                zeros(4) + wireNumber(static_cast<uint32_t>(body.size())) + body));
    if (i % 100 == 0) {  // reads what has come up to the answer to this
      wire.tell(0x100c, 11, i, 0);
      CommandMessage answer;
      do {
        answer = wire.next();
      } while (answer.Cmd() != 0x100c || answer.Action() != 12 || answer.ReadByte() != 1 ||
               answer.ReadInt() != i);
    }
  }
  EXPECT_EQ(worldOfVictim(), before);
  expectWorking();
}

/// Clients that ask for more than the server can answer.
TEST_F(HostileTest, AFloodHoldsNobodyUp) {
  TestClient wire = client(), deaf = client();
  wire.enter();
  deaf.enter();
  const auto flood = [](TestClient& client) {
    std::string many;
    for (int i = 0; i < 250; ++i) many += wireCommand(0x1008, 1).replace(12, 4, wireNumber(client.player));
    try {
      for (const std::string packet = wirePacket(250, many);;) client.send(packet);
    } catch (const SocketException&) {  // the server has ended it, or listens no more
    }
  };
  std::atomic<int> received = 0;
  std::thread asking(flood, std::ref(wire)), askingToo(flood, std::ref(deaf)), reading([&] {
    try {
      for (;; ++received) wire.receive(1 << 16);
    } catch (const SocketException&) {
    }
  });
  ASSERT_TRUE(waitFor([&] { return received > 20; }, [] {}));
  for (int i = 0; i < 250; ++i) server->game().use([](server::World&) {});
  expectWorking();  // an answer that doesn't come within a minute is a failure
  server.reset();
  asking.join();
  askingToo.join();
  reading.join();
}

TEST_F(HostileTest, SilenceEndsAConnection) {
  TestClient wire = client();
  wire.enter();
  skipNetSeconds(20);
  EXPECT_EQ(wire.receivePacket(), wirePacket(1, wireCommand(0, 0))) << "the server's heartbeat";
  skipNetSeconds(51);
  EXPECT_TRUE(wire.closed());
}
