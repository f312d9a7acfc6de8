#include "ServerTest.h"
#include "tests/support/ServerProgram.h"

TEST(ServerProgram, KeepsItsWorld) {
  const WritableFolder folder;
  const PackedResources resources;
  const std::string file = folder.path() + "world.json";
  int player;
  {
    const ServerProgram program({"--save", file});
    TestClient wire(program.gamePort());
    wire.enter();
    player = wire.player;
    program.order("/test/world", R"({"players": {")" + std::to_string(player) + R"(": {"icon": 12}}})");
  }
  const ServerProgram again({"--save", file});
  TestClient wire(again.gamePort());
  wire.enter(player);
  EXPECT_EQ(wire.player, player);
  EXPECT_NE(again.order("/test/world").find("\"icon\": 12"), std::string::npos);
}
