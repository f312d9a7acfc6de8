#include "GameClass/DefineModule/Property.h"
#include "ServerTest.h"

using namespace server;

namespace {

/// A player with what the cases need.
struct BagTest : ServerTest {
  BagTest() { wire.enter(); }
  /// The player as of now, to look at or to change.
  template <class F>
  auto player(F use) {
    return server->game().use([&](World& world) { return use(*world.player(wire.player)); });
  }
  void give(int goods, int count) {
    player([&](Player& it) { it.goods[goods] = count; });
  }
  int goods(int id) {
    return player([&](Player& it) { return it.goods.get(id); });
  }
  int cityValue(int id) {
    return player([&](Player& it) { return int(it.city.get(id)); });
  }
  void skip(int seconds) {
    server->game().use([&](World& world) { world.skipped += seconds; });
  }

  TestClient wire = client();
};

}  // namespace

TEST_F(BagTest, TheShopSellsWhatItHas) {
  const struct {
    int id, count, money;
    bool sold;
  } cases[] = {{24104, 3, Property::Diamonds, true},   {24104, 0, Property::Diamonds, false},
               {24104, -1, Property::Diamonds, false}, {24104, 99999, Property::Diamonds, false},
               {24104, 1, Property::Gold, false},      {24104, 1, Property::Magicka, false},
               {22000, 1, Property::Diamonds, false},  {25110, 1, Property::Diamonds, false},
               {81101, 1, Property::Gold, false},      {22205, 2, Property::Diamonds, false}};
  player([](Player& it) { it.city[Property::Diamonds] = 500; });
  for (const auto& it : cases)
    EXPECT_EQ(wire.ask(0x1010, 5, i32(it.id), i32(it.count), u8(5), i32(it.money)).ReadByte(), it.sold)
        << it.id << " " << it.count;
  EXPECT_EQ(goods(24104), 3);
  EXPECT_EQ(cityValue(Property::Diamonds), 485);
}

TEST_F(BagTest, AnItemDoesWhatItSays) {
  player([](Player& it) {
    it.lord[Property::Camp] = 1;
    it.city[Property::Gold] = 100;
    it.lord[Property::AttackPoints] = it.lord[Property::Attack] = 3;
  });
  const struct {
    int item, kind;  // 0: refused
    int value, expected;
  } cases[] = {
      {20104, 0, Property::Gold, 1100},      {20102, 0, Property::ActionPoints, 20},  // at their cap already
      {23105, 3, Property::AttackPoints, 0}, {23105, -1, Property::FreePoints, 3},
      {24112, -1, Property::Camp, 1},        {24113, 4, Property::Camp, 2},
      {24119, 4, Property::CityState, 0},  // the newcomer's truce
      {24119, -1, Property::CityState, 0},   {22001, 2, Property::CityState, 2},
      {22205, 8, Property::CastleLook, 5},   {22104, 2, Property::ArmyAttack, 10},
      {25110, 5, Property::Gold, 1100},      {24105, -1, Property::Gold, 1100},
      {24103, -1, Property::Gold, 1100},     {26010, -1, Property::Gold, 1100}};
  for (const auto& use : cases) {
    give(use.item, 1);
    CommandMessage answer = wire.ask(0x1010, 9, i16(use.item));
    EXPECT_EQ(answer.ReadByte(), use.kind >= 0) << use.item;
    if (use.kind >= 0) {
      EXPECT_EQ(answer.ReadShort(), use.item);
      EXPECT_EQ(answer.ReadByte(), use.kind) << use.item;
    }
    EXPECT_EQ(goods(use.item), use.kind < 0) << use.item;
    const Values values = player([](Player& it) {
      Values all = it.city;
      all.insert(it.lord.begin(), it.lord.end());
      all.insert(it.army.begin(), it.army.end());
      return all;
    });
    EXPECT_EQ(values.get(use.value), use.expected) << use.item;
  }
  EXPECT_EQ(goods(20109), 1) << "of the pack";
  EXPECT_EQ(wire.ask(0x1010, 9, i16(20104)).ReadByte(), 0) << "there is none left";
}

TEST_F(BagTest, OneTruceReplacesAnother) {
  for (const int item : {22001, 22003}) {
    give(item, 1);
    EXPECT_EQ(wire.ask(0x1010, 9, i16(item)).ReadByte(), 1);
  }
  EXPECT_EQ(player([](Player& it) { return it.effects.size(); }), 1u);
  skip(28800);
  EXPECT_EQ(cityValue(Property::CityState), 2);
  skip(259200 - 28800);
  EXPECT_EQ(cityValue(Property::CityState), 0);
}

TEST_F(BagTest, AVipGainsPointsEachDay) {
  const auto tell = [&] {
    CommandMessage answer = wire.ask(0x1019, 1);
    answer.ReadByte();
    const int active = answer.ReadByte();
    return std::pair(active, answer.ReadInt());
  };
  EXPECT_EQ(tell(), std::pair(0, 0));
  give(22107, 2);
  for (int i = 0; i < 2; ++i) EXPECT_EQ(wire.ask(0x1010, 9, i16(22107)).ReadByte(), 1);
  EXPECT_EQ(tell(), std::pair(1, 10));
  skip(13 * 24 * 3600);
  EXPECT_EQ(tell(), std::pair(1, 140));
  skip(2 * 24 * 3600);
  EXPECT_EQ(tell(), std::pair(0, 140 - 2 * 8));
  skip(60 * 24 * 3600);
  EXPECT_EQ(tell(), std::pair(0, 0));
}
