#include "ServerTest.h"

TEST_F(ServerTest, AMemberCallsHisAllianceForHelp) {
  TestClient client = this->client();
  client.enter();
  const u32 id = u32(client.player);
  EXPECT_EQ(client.ask(0x100c, 145, id, u32(3)).ReadByte(), 0);
  server->game().use([&](server::World& world) {
    world.change(R"({"alliances": {"3": {"name": "Lions", "level": 2, "president": 5, "members": [)" +
                 std::to_string(id) + R"(]}, "4": {"name": "Bears", "level": 3, "president": 6}}})");
  });
  CommandMessage of = client.ask(0x100c, 1, id);
  EXPECT_EQ((std::tuple{of.ReadByte(), of.ReadInt(), of.ReadInt()}), std::tuple(1, client.player, 3));
  CommandMessage rank = client.ask(0x100c, 9, u32(3));
  EXPECT_EQ((std::tuple{rank.ReadByte(), rank.ReadInt(), rank.ReadInt()}), std::tuple(1, 3, 2));

  EXPECT_EQ(client.ask(0x100c, 145, id, u32(3)).ReadByte(), 1);
  CommandMessage requests = client.ask(0x100c, 147, u32(3));
  EXPECT_EQ((std::tuple{requests.ReadUShort(), requests.ReadInt()}), std::tuple(1, client.player));
  EXPECT_EQ(client.ask(0x100c, 147, u32(4)).ReadUShort(), 0);  // not his
}
