#include "ServerTest.h"
#include "server/World.h"

using namespace server;

namespace {

struct CityTest : ServerTest {
  CityTest() { wire.enter(); }

  /// Changes the player and returns what `use` does.
  template <class Use>
  auto with(Use use) {
    return server->game().use([&](World& world) { return use(*world.player(wire.player)); });
  }
  double value(int property) {
    return with([&](Player& player) { return player.city.get(property); });
  }
  int level(int serial) {
    return with([&](Player& player) {
      const Building* building = findBuilding(player, serial);
      return building ? building->level : -1;
    });
  }
  void skip(time_t seconds) {
    server->game().use([&](World& world) { world.skipped += seconds; });
  }
  template <class... Fields>
  bool does(u16 action, const Fields&... fields) {
    return wire.ask(0x1008, action, fields...).ReadByte() == 1;
  }

  TestClient wire = client();
};

std::string text(const std::string& text) {
  return wireNumber(uint32_t(text.size()) + 1).substr(0, 2) + text + '\0';
}

constexpr u8 kHome = 0;

}  // namespace

/// The reply has no marks between its sections.
TEST_F(CityTest, TheCityComesInTheseBytes) {
  const time_t begin = with([&](Player& player) {
    const time_t now = player.asOf;
    Player city;
    city.id = player.id;
    city.asOf = now;
    city.name = "Bo";
    city.x = 7, city.y = 8;
    city.buildings = {{.serial = 1, .type = 1001, .x = 12, .y = 13, .level = 2},
                      {.serial = 3, .type = 1006, .x = 4, .y = 5, .level = 1, .stored = 1.5f}};
    city.works = {{.type = TimeBuilding, .serial = 3, .begin = now, .seconds = 3600},
                  {.type = TimeTechnic, .id = 5102, .begin = now, .seconds = 3601},
                  {.type = TimeWallDefence, .id = 5108, .count = 9, .begin = now, .seconds = 3602}};
    city.research = {{5102, 4}};
    city.city = {{Property::Magicka, 1}, {Property::CityState, 3}};
    city.lord = {{Property::ActionPoints, 2}, {Property::ActionPointCap, 2}};
    city.army = {{Property::ArmyAttack, 10}};
    city.goods = {{20102, 1}};
    city.quests.finished = {1002, 1008, 1009};  // or their news comes first
    city.equipment = {{.id = 67001, .level = 3, .owner = 5, .slot = 7, .gems = {{1, 21011}}}};
    city.effects = {
        {.goods = 22101, .properties = {5014}, .during = 2, .afterwards = 1, .begin = now, .seconds = 3603}};
    city.troops = {{5101, {.home = 6, .wall = 5}}};
    city.tutorialStep = 11;
    city.caravan = {.name = "C", .players = {9}, .end = now + 3604};
    player = city;
    return now;
  });
  wire.tell(0x1008, 1);
  const std::string body = wire.receivePacket().substr(32);
  const std::string now = body.substr(1, 22), then = text(timeText(begin));
  EXPECT_EQ(body,
            bytes("01") + now + now +  //
                bytes("01 00  02 00"
                      "01 00 00 00  e9 03  0c 00  0d 00  02  00"
                      "03 00 00 00  ee 03  04 00  05 00  01  01"
                      "06 00  ed 13 5d 2b 00 00  ee 13 5d 2b 04 00  ef 13 5d 2b 00 00"
                      "       f0 13 5d 2b 00 00  f1 13 5d 2b 00 00  f2 13 5d 2b 00 00"
                      "03 00  00  ee 03  00  03  01") +
                then +
                bytes("10 0e 00 00"  //
                      "       01  ee 13  5d 2b  04") +
                then +
                bytes("11 0e 00 00"  //
                      "       02  f4 13  09 00 00 00") +
                then +
                bytes("12 0e 00 00"
                      "02 00  89 13 00 00 80 3f  9c 13 00 00 40 40"
                      "04 00  5f 14 00 00 00 40  bd 14 00 00 00 40  be 14 00 00 e0 40  bf 14 00 00 00 41"
                      "01 00  c2 14  03 00 'Bo' 00"
                      "01 00 00 00  86 4e  01 00 00 00"
                      "01 00 00 00  b9 05 01 00  03  05 00 00 00  07  02 00 00 13 52"
                      "01  55 56  01  01 96 13  02 00 00 00  01 00 00 00") +
                then +
                bytes("13 0e 00 00"
                      "06  06 00 00 00 05 00 00 00") +
                zeros(40) +
                bytes("01  8f 14 00 00 20 41"
                      "01 00  09 00 00 00  02 00 'C' 00") +
                wireNumber(now == then ? 3604 : 3603) + text(timeText(0)) +
                bytes("01  03 00 00 00  00 00 c0 3f  2c 01 00 00  b8 0b 00 00"
                      "0b 00 00 00"));
}

TEST_F(CityTest, ABuildingIsWorkedOn) {
  constexpr i16 kWarehouse = 1005, kMine = 1006;
  EXPECT_FALSE(does(3, kHome, u8(11), u8(11), kWarehouse)) << "on the headquarters";
  EXPECT_FALSE(does(3, kHome, u8(21), u8(4), kWarehouse)) << "beyond the edge";
  EXPECT_FALSE(does(3, kHome, u8(4), u8(4), i16(1001))) << "a second headquarters";
  EXPECT_FALSE(does(3, kHome, u8(4), u8(4), i16(1009))) << "needs higher headquarters";
  EXPECT_FALSE(does(3, kHome, u8(4), u8(4), i16(77)));

  CommandMessage built = wire.ask(0x1008, 3, kHome, u8(4), u8(5), kWarehouse);
  EXPECT_EQ(built.ReadByte(), 1);
  EXPECT_EQ(built.ReadByte(), kHome);
  const int serial = built.ReadInt();
  EXPECT_EQ(serial, 3);
  EXPECT_EQ(built.ReadByte(), 4);
  EXPECT_EQ(built.ReadByte(), 5);
  EXPECT_EQ(built.ReadShort(), kWarehouse);
  built.ReadString();
  EXPECT_EQ(built.ReadInt(), 28) << "30 s, and headquarters of 5 %";
  EXPECT_EQ(value(Property::Magicka), 10000 - 300);
  EXPECT_FALSE(does(3, kHome, u8(8), u8(4), kMine)) << "the queue is full";
  EXPECT_FALSE(does(5, kHome, i32(1)));

  CommandMessage hurried = wire.ask(0x1008, 11, kHome, serial, u8(0), i32(Property::Diamonds));
  EXPECT_EQ(hurried.ReadByte(), 1);
  hurried.ReadByte(), hurried.ReadInt(), hurried.ReadInt();
  EXPECT_EQ(hurried.ReadInt(), 1) << "diamond for less than a minute";
  EXPECT_EQ(value(Property::Diamonds), 499);
  EXPECT_EQ(level(serial), 1);
  EXPECT_EQ(value(Property::Glory), 10);
  EXPECT_EQ(with([](Player& player) { return player.lord.get(Property::Experience); }), 20);
  EXPECT_TRUE(does(11, kHome, serial, u8(0), i32(Property::Diamonds))) << "what has ended costs nothing";
  EXPECT_EQ(value(Property::Diamonds), 499);

  EXPECT_TRUE(does(38, kHome, serial, u8(5), u8(5))) << "over its own place";
  EXPECT_FALSE(does(38, kHome, serial, u8(10), u8(10)));
  EXPECT_TRUE(does(3, kHome, u8(4), u8(12), kMine));
  EXPECT_TRUE(does(9, kHome, i32(4)));
  EXPECT_EQ(level(4), -1) << "a cancelled first construction leaves nothing";
  EXPECT_TRUE(does(5, kHome, i32(1)));
  skip(60);
  EXPECT_EQ(level(1), 1);
}

TEST_F(CityTest, ResearchAndDefencesTakeTheirTime) {
  EXPECT_FALSE(does(13, i16(11101), i16(5101))) << "without an academy";
  with([](Player& player) {
    player.buildings.push_back({.serial = 3, .type = 1007, .x = 4, .y = 4, .level = 10});
    player.buildings.push_back({.serial = 4, .type = 1004, .x = 4, .y = 10, .level = 10});
  });
  EXPECT_FALSE(does(13, i16(11102), i16(5101)));
  EXPECT_TRUE(does(13, i16(11101), i16(5101)));
  EXPECT_FALSE(does(13, i16(11101), i16(5102))) << "one at a time";
  EXPECT_FALSE(does(20, i16(5107), i32(1)));
  EXPECT_FALSE(does(20, i16(5108), i32(61))) << "more than the wall holds";
  EXPECT_TRUE(does(20, i16(5108), i32(60)));
  EXPECT_TRUE(does(22, u8(0)));
  EXPECT_EQ(value(Property::Traps), 60);
  EXPECT_FALSE(does(20, i16(5109), i32(1))) << "the wall is full";
  skip(24 * 3600);
  EXPECT_EQ(with([](Player& player) { return player.research.get(5101); }), 1);
  EXPECT_TRUE(does(16, u8(0), i32(Property::Diamonds)));
}

/// The mine's output rises when its work ends, not when the server gets to it.
TEST_F(CityTest, WhatFallsDueHappensInItsTime) {
  const auto stored = [&] { return with([](Player& player) { return findBuilding(player, 3)->stored; }); };
  with([](Player& player) {
    const time_t now = player.asOf;
    player.buildings.push_back({.serial = 3, .type = 1006, .x = 4, .y = 4, .level = 1});
    player.works = {{.type = TimeBuilding, .serial = 3, .begin = now, .seconds = 2 * 3600}};
  });
  skip(2 * 3600 - 60);
  EXPECT_NEAR(stored(), 2 * 300, 11);
  const std::string saved = server->game().use([](World& world) {
    world.skipped += 3600 + 60;
    return world.write();
  });
  StandIn restarted(World::read(saved));
  const float after =
      restarted.game().use([&](World& world) { return findBuilding(*world.player(wire.player), 3)->stored; });
  EXPECT_NEAR(after, 2 * 300 + 600, 21) << "after a restart";
  EXPECT_NEAR(stored(), after, 11);
  const double before = value(Property::Gold);
  with([](Player& player) { player.city[Property::Gold] -= 2000; });
  wire.tell(0x1008, 40, kHome, i32(3));
  wire.ask(0x1008, 1);
  EXPECT_NEAR(value(Property::Gold), before - 2000 + after, 21);
}

TEST_F(CityTest, TheCityRisesAndFallsWithItsGlory) {
  EXPECT_FALSE(does(28));
  with([](Player& player) {
    player.city[Property::Glory] = 80;
    player.lord[Property::LordLevel] = 3;
    findBuilding(player, 1)->level = 2;
  });
  EXPECT_TRUE(does(28));
  EXPECT_EQ(value(Property::CityLevel), 2);
  with([](Player& player) { player.city[Property::DamagedGlory] = 20; });
  skip(60);
  EXPECT_EQ(value(Property::CityLevel), 1);
}

TEST_F(CityTest, ANewRoleHasItsTalent) {
  wire.tell(0x1012, 3, "Bo", u8(1), u8(16));
  EXPECT_EQ(wire.next().Action(), 21);
  EXPECT_EQ(wire.next().ReadByte(), 1);
  with([](Player& player) {
    EXPECT_GT(player.lord.get(Property::Attack), 0);
    EXPECT_EQ(player.lord.get(Property::Camp), 1);
  });
}
