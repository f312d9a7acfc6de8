#include <map>

#include "GameDate.h"
#include "ServerTest.h"

using namespace server;

namespace {

struct CityTest : ServerTest {};

}  // namespace

/// The reply has no marks between its sections, so it is read as a client does, to its end.
TEST_F(CityTest, TheCityComesInOneReply) {
  TestClient wire = client();
  wire.enter();
  CommandMessage city = wire.ask(0x1008, 1);
  const auto numbers = [&] {
    std::map<int, float> values;
    for (int left = city.ReadShort(); left > 0; --left) {
      const int id = city.ReadShort();
      values[id] = city.ReadFloat();
    }
    return values;
  };
  const auto skip = [&](int count, int size) {
    for (; count * size > 0; --count)
      for (int i = 0; i < size; ++i) city.ReadByte();
  };

  EXPECT_EQ(city.ReadByte(), 1);
  const GameDate now;
  GameDate clock;
  clock.str_to_datetime(city.ReadString().c_str());
  EXPECT_LE(std::abs((now - clock).time()), 60);
  city.ReadString();

  EXPECT_EQ(city.ReadShort(), 1);
  ASSERT_EQ(city.ReadShort(), 2) << "headquarters and wall";
  EXPECT_EQ(city.ReadInt(), 1);
  EXPECT_EQ(city.ReadShort(), 1001);
  skip(1, 6);
  EXPECT_EQ(city.ReadInt(), 2);
  EXPECT_EQ(city.ReadShort(), 1002);
  EXPECT_EQ(city.ReadShort(), 4);
  EXPECT_EQ(city.ReadShort(), 24);
  skip(1, 2);

  ASSERT_EQ(city.ReadShort(), 6) << "research, one for each soldier class";
  skip(6, 6);
  EXPECT_EQ(city.ReadShort(), 0) << "timers";
  auto values = numbers();
  EXPECT_EQ(values[5010], 1);
  EXPECT_EQ(values[5020], 1) << "a newcomer";
  EXPECT_GE(values[5204], values[5001]);
  EXPECT_GE(values[5202], values[5115]);
  values = numbers();
  EXPECT_EQ(values[5301], 1);
  EXPECT_EQ(values[5310], -1);
  EXPECT_EQ(values[5309], 20) << "the first level's action points";
  EXPECT_EQ(city.ReadShort(), 1);
  EXPECT_EQ(city.ReadShort(), 5314);
  EXPECT_EQ(city.ReadString(), "");

  skip(city.ReadInt(), 6);
  EXPECT_EQ(city.ReadInt(), 0) << "equipment";
  ASSERT_EQ(city.ReadByte(), 1) << "effects";
  EXPECT_EQ(city.ReadShort(), 22000);
  EXPECT_EQ(city.ReadByte(), 1);
  EXPECT_EQ(city.ReadByte(), 1);
  EXPECT_EQ(city.ReadShort(), 5020);
  skip(1, 8);
  city.ReadString();
  EXPECT_EQ(city.ReadInt(), 7 * 24 * 3600);
  ASSERT_EQ(city.ReadByte(), 6) << "army";
  skip(6, 8);
  ASSERT_EQ(city.ReadByte(), 2) << "its attack and defence";
  skip(2, 6);
  EXPECT_EQ(city.ReadShort(), 0) << "caravan";
  city.ReadString();
  EXPECT_EQ(city.ReadByte(), 0) << "production";
  EXPECT_EQ(city.ReadInt(), 0) << "tutorial";
  EXPECT_EQ(city.BytesLeft(), 0);
  EXPECT_EQ(city.CheckError(), 0);
}
