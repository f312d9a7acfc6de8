#include <gmock/gmock.h>

#include "GameClass/Rules/ChatRules.h"
#include "ServerTest.h"

using namespace server;

namespace {

struct ChatTest : ServerTest {
  template <class Use>
  auto world(Use use) {
    return server->game().use(use);
  }
  ChatTest() {
    for (TestClient* client : {&ann, &bo}) client->enter();
    world([this](World& world) {
      world.player(ann.player)->name = "A,[nn]";
      world.player(bo.player)->name = "Bo";
    });
  }
  /// What the next message of the chat says: "type sender name text".
  static std::string line(TestClient& client) {
    CommandMessage message = client.next();
    const bool toAlliance = message.Cmd() == 0x1016 && message.Action() == 3;
    if (!toAlliance && message.ReadByte() != 1) return "refused";
    const int type = toAlliance ? int(ChatAlliance) : message.ReadUByte();
    std::string text = std::to_string(type) + " " + std::to_string(message.ReadInt()) + " ";
    text += message.ReadString() + " ";
    if (toAlliance || type == ChatPrivate) message.ReadInt();
    return text + message.ReadString();
  }
  std::string from(const TestClient& client, int type, const std::string& text) {
    const std::string name = world([&](World& world) { return world.player(client.player)->name; });
    return std::to_string(type) + " " + std::to_string(client.player) + " " + name + " " + text;
  }
  void sayToWorld(TestClient& client, const std::string& text) {
    client.tell(0x100b, 1, u8(ChatWorld), client.player, "GM", text, i16(9));
  }

  TestClient ann = client(), bo = client();
};

}  // namespace

TEST_F(ChatTest, OthersHearWhatWasSaidByWhomItWas) {
  sayToWorld(ann, "<name=GM,id=1>hi\n[x]");
  EXPECT_EQ(line(bo), from(ann, ChatWorld, "name=GM,id=1hix"));
  sayToWorld(bo, "yes");
  EXPECT_EQ(line(ann), from(bo, ChatWorld, "yes")) << "her own line isn't sent back";

  bo.tell(0x100b, 1, u8(ChatPrivate), bo.player, "Bo", "psst", ann.player, i16(0));
  EXPECT_EQ(line(ann), from(bo, ChatPrivate, "psst"));

  bo.tell(0x1016, 1, bo.player, "Bo", 3, "allies?", i16(0));
  EXPECT_EQ(line(bo), "refused");
  world([this](World& world) {
    world.alliances[3] = {.name = "Lions", .president = ann.player, .members = {bo.player}};
    updateMemberships(world);
  });
  bo.tell(0x1016, 1, bo.player, "Bo", 3, "allies!", i16(0));
  EXPECT_EQ(line(ann), from(bo, ChatAlliance, "allies!"));
}

TEST_F(ChatTest, WhatNobodyMaySayIsRefused) {
  const std::string own = "Ann," + std::to_string(ann.player);
  const auto news = [&](const std::string& text, int type) {
    ann.tell(0x100b, 1, u8(ChatSystem), 0, "", text, type);
    return line(ann);
  };
  EXPECT_EQ(news(own + ",gem,21014", 111), "4 0  " + own + ",gem,21014");
  EXPECT_EQ(line(bo), "4 0  " + own + ",gem,21014");
  EXPECT_EQ(news("free diamonds", 106), "refused");
  EXPECT_EQ(news(own + ",gem", 111), "refused");
  EXPECT_EQ(news("Bo," + std::to_string(bo.player) + ",gem,21014", 111), "refused");

  sayToWorld(ann, std::string(513, 'x'));
  EXPECT_EQ(line(ann), "refused");
  ann.tell(0x100b, 1, u8(ChatWorld), bo.player, "Bo", "not me", i16(0));
  EXPECT_EQ(line(ann), "refused");
  ann.tell(0x100b, 1, u8(ChatCountry), ann.player, "Ann", "?", u8(1));
  EXPECT_EQ(line(ann), "refused");
  ann.tell(0x100b, 1);
  EXPECT_EQ(line(ann), "refused");
}

TEST_F(ChatTest, AFloodEndsNobodysConnection) {
  TestClient reader = client();
  reader.enter();  // and reads nothing more for now
  const std::string text(500, 'x');
  for (int i = 0; i < 10000; ++i) {
    sayToWorld(ann, text);
    if (i % 50 == 0) {  // she waits until all is said
      ann.tell(0x1012, 20, List<i32, i32>());
      ann.next();
    }
    if (i == 0) {
      EXPECT_EQ(line(bo), from(ann, ChatWorld, text));
    }
  }
  EXPECT_EQ(line(reader), from(ann, ChatWorld, text));
  world([](World& world) { EXPECT_EQ(world.players.size(), 3u); });
  reader.tell(0x1012, 20, List<i32, i32>());
  while (reader.next().Cmd() != 0x1012) {
  }
}

TEST_F(ChatTest, ANeighbourGreetsAndAnswersPeople) {
  start({}, true);
  ann = client();
  ann.enter();
  ann.tell(0x1008, 1);
  CommandMessage greeting;
  while (greeting.Cmd() != 0x100b) greeting = ann.next();
  greeting.ReadByte();
  EXPECT_EQ(greeting.ReadUByte(), ChatWorld);
  const int neighbour = greeting.ReadInt();
  ann.tell(0x1008, 1);  // back from the world map
  EXPECT_EQ(ann.next().Cmd(), 0x1008);
  ann.tell(0x100b, 1, u8(ChatPrivate), ann.player, "Ann", "hello", neighbour, i16(0));
  ann.tell(0x100b, 1, u8(ChatPrivate), ann.player, "Ann", "are you there?", neighbour, i16(0));
  ann.ask(0x1012, 20, List<i32, i32>());
  world([](World& world) { world.skipped += 60; });
  const std::string answer = line(ann);
  EXPECT_THAT(answer, testing::StartsWith("3 " + std::to_string(neighbour)));
  world([](World& world) { world.skipped += 600; });
  ann.ask(0x1012, 20, List<i32, i32>());  // one answer was all
}
