#include "server/World.h"

#include "ServerTest.h"

using server::World;

namespace {

struct WorldTest : ServerTest {};

}  // namespace

TEST_F(WorldTest, IsWrittenAsItIsRead) {
  TestClient wire = client();
  wire.enter();
  wire.tell(0x1012, 3, "阿Bo", u8(2), u8(3));
  wire.next();
  EXPECT_EQ(wire.next().ReadByte(), 1);
  const std::string text = server->game().use([](World& world) { return world.write(); });
  World again = World::read(text);
  EXPECT_EQ(again.write(), text);
  ASSERT_TRUE(again.player(wire.player));
  EXPECT_EQ(again.player(wire.player)->name, "阿Bo");
}

TEST_F(WorldTest, AChangeKeepsTheRest) {
  World world = World::read(R"({"players": {"1000007": {"name": "Bo", "city": {"5001": 3, "5002": 4}}}})");
  world.change(R"({"players": {"1000007": {"city": {"5001": 5}}}})");
  EXPECT_EQ(world.player(1000007)->city.get(5001), 5);
  EXPECT_EQ(world.player(1000007)->city.get(5002), 4);
  EXPECT_EQ(world.player(1000007)->name, "Bo");
  for (const char* wrong : {"{", R"({"player": {}})", R"({"players": {"1000007": {"city": 5}}})",
                            R"({"players": {"1000007": {"buildings": [{"levle": 5}]}}})"}) {
    EXPECT_THROW(world.change(wrong), std::exception) << wrong;
  }
  EXPECT_EQ(world.player(1000007)->city.get(5001), 5);
}

TEST_F(WorldTest, ANameThatIsNoTextIsRefused) {
  TestClient wire = client();
  wire.enter();
  EXPECT_EQ(wire.ask(0x1012, 3, "\xff\xfe", u8(2), u8(3)).ReadByte(), 0);
}
