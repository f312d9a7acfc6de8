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
    program.order("world", R"({"players": {")" + std::to_string(player) + R"(": {"icon": 12}}})");
  }
  const ServerProgram again({"--save", file});
  TestClient wire(again.gamePort());
  wire.enter(player);
  EXPECT_EQ(wire.player, player);
  EXPECT_NE(again.order("world").find("\"icon\": 12"), std::string::npos);
}

TEST(ServerProgram, TellsWhatItCantDo) {
  const WritableFolder folder;
  const std::string world = folder.put("world.json", R"({"player": {}})");
  const auto run = [&](const std::string& options) {
    const std::string output = folder.path() + "output";
    const int status =
        std::system((RESOURCE_FOLDER "/../server/server " + options + " >" + output + " 2>&1").c_str());
    return std::to_string(WEXITSTATUS(status)) + " " + folder.content("output");
  };
  EXPECT_NE(run("--help").find("0 The game server"), std::string::npos);
  EXPECT_NE(run("--web-prot 0").find("1 Not understood: --web-prot"), std::string::npos);
  EXPECT_NE(run("--world " + world).find(world + " is no world: \"player\" is unknown"), std::string::npos);
}
