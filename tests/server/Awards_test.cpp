#include <set>

#include "GameClass/DefineModule/Property.h"
#include "GameClass/Rules/Days.h"
#include "ServerTest.h"

using namespace server;

namespace {

struct AwardsTest : ServerTest {
  AwardsTest() { wire.enter(); }
  template <class F>
  auto player(F use) {
    return server->game().use([&](World& world) { return use(*world.player(wire.player)); });
  }
  /// To noon of a later day.
  void passDays(int days) {
    server->game().use([&](World& world) {
      time_t then = nextDay(world.now());
      for (; days > 1; --days) then = nextDay(then);
      world.skipped += then + 12 * 3600 - world.now();
    });
  }
  /// All that he gets today, by the server's own count.
  int drawAll() {
    int draws = 0;
    while (wire.ask(0x1015, 3).ReadByte() == 1) ++draws;
    return draws;
  }
  /// The error code of a refusal, or -1.
  int claim(u16 action, int gift) {
    CommandMessage answer = wire.ask(0x101c, action, i32(gift));
    return answer.ReadByte() == 1 ? -1 : answer.ReadByte();
  }

  TestClient wire = client();
};

}  // namespace

TEST_F(AwardsTest, EachDayWithoutABreakBringsADrawMore) {
  EXPECT_EQ(drawAll(), 1);
  EXPECT_EQ(wire.ask(0x1015, 1).ReadByte(), 0) << "nothing is left to be opened";
  for (const int draws : {2, 3, 3}) {
    passDays(1);
    EXPECT_EQ(drawAll(), draws);
  }
  passDays(2);
  CommandMessage day = wire.ask(0x1015, 1);
  EXPECT_EQ(day.ReadByte(), 1);
  EXPECT_EQ(day.ReadInt(), 1) << "he has missed a day";
  EXPECT_EQ(day.ReadInt(), 0);
  std::set<int> prizes;
  for (int left = day.ReadInt(); left > 0; --left) {
    prizes.insert(day.ReadInt());
    day.ReadInt();
  }
  EXPECT_EQ(prizes.size(), 8u);

  constexpr int kStores[] = {Property::Gold, Property::Magicka, Property::Diamonds};
  player([&](Player& it) {
    it.goods = {}, it.equipment = {};
    for (const int store : kStores) it.city[store] = 0;
  });
  CommandMessage won = wire.ask(0x1015, 3);
  won.ReadByte(), won.ReadInt(), won.ReadInt();
  const int id = won.ReadInt(), count = won.ReadInt();
  EXPECT_TRUE(prizes.contains(id));
  player([&](Player& it) {
    double had = it.goods.get(id) + double(it.equipment.size());
    for (const int store : kStores) had += it.city.get(store);
    EXPECT_EQ(had, count);
  });
}

TEST_F(AwardsTest, ADrawThatCouldLoseEquipmentDoesntCount) {
  player([](Player& it) { it.equipment.resize(300); });
  EXPECT_EQ(drawAll(), 0);
  player([](Player& it) { it.equipment.pop_back(); });
  EXPECT_EQ(drawAll(), 1);
}

TEST_F(AwardsTest, GiftsArePaidOnceAndOnlyWhenReached) {
  constexpr u16 kLevel = 3, kRecharge = 5;
  player([](Player& it) {
    it.goods = {};
    it.lord[Property::LordLevel] = 5;
    it.diamondsBought = 300;
  });
  const struct {
    u16 action;
    int gift, error;
  } cases[] = {{kLevel, 1, -1},   {kLevel, 1, 1},     {kLevel, 2, -1},    {kLevel, 3, 0},
               {kLevel, 0, 0},    {kLevel, 99, 0},    {kRecharge, 2, -1}, {kRecharge, 2, 3},
               {kRecharge, 3, 2}, {kRecharge, -1, 2}, {kRecharge, 99, 2}};
  for (const auto& [action, gift, error] : cases)
    EXPECT_EQ(claim(action, gift), error) << action << " " << gift;
  player([](Player& it) {
    EXPECT_EQ(it.goods, (ById<int>{{20001, 2}, {20102, 1}, {20105, 5}, {20109, 5}}));
  });
}
