#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/GoodsData/LocalGoodsData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "ServerTest.h"
#include "server/Ledger.h"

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
               {81101, 1, Property::Gold, false},      {22205, 2, Property::Diamonds, false},
               {26005, 1, Property::Diamonds, false}};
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
  } cases[] = {{20104, 0, Property::Gold, 1100},        {20102, 0, Property::ActionPoints, 20},
               {20102, -1, Property::ActionPoints, 20},  // at their cap
               {23105, 3, Property::AttackPoints, 0},   {23105, -1, Property::FreePoints, 3},
               {24112, -1, Property::Camp, 1},          {24113, 4, Property::Camp, 2},
               {24119, 4, Property::CityState, 0},  // the newcomer's truce
               {24119, -1, Property::CityState, 0},     {22001, 2, Property::CityState, 2},
               {22205, 8, Property::CastleLook, 5},     {22104, 2, Property::ArmyAttack, 10},
               {25110, 5, Property::Gold, 1100},        {24103, -1, Property::Gold, 1100},
               {26010, -1, Property::Gold, 1100}};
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

/// What the server says of a VIP membership.
struct VipInfo {
  int active, points, gift, taken;
  explicit VipInfo(CommandMessage answer) {
    EXPECT_EQ(answer.ReadByte(), 1);
    active = answer.ReadByte();
    points = answer.ReadInt();
    answer.ReadString(), answer.ReadString();
    gift = answer.ReadInt();
    taken = answer.ReadByte();
    EXPECT_EQ(answer.CheckError(), 0);
  }
  VipInfo(int active, int points, int gift, int taken)
      : active(active), points(points), gift(gift), taken(taken) {}
  bool operator==(const VipInfo&) const = default;
  friend void PrintTo(const VipInfo& it, std::ostream* out) {
    *out << it.active << " " << it.points << " " << it.gift << " " << it.taken;
  }
};

TEST_F(BagTest, AVipHearsOfHisPointsAndGetsEachGiftOnce) {
  constexpr i32 kFirstGift = 25110, kSecondGift = 25111;
  const auto ask = [&] { return VipInfo(wire.ask(0x1019, 1)); };
  const auto take = [&](i32 gift) { return wire.ask(0x1019, 3, gift).ReadByte() == 1; };
  /// What he hears last, of so many times.
  const auto pass = [&](int days, int told) {
    skip(days * 24 * 3600);
    player([](Player&) {});
    for (; told > 1; --told) wire.next();
    return VipInfo(wire.next());
  };
  EXPECT_EQ(ask(), VipInfo(0, 0, 0, 0));
  EXPECT_FALSE(take(kFirstGift));
  give(22107, 3);
  for (int i = 0; i < 2; ++i) EXPECT_EQ(wire.ask(0x1010, 9, i16(22107)).ReadByte(), 1);
  EXPECT_EQ(ask(), VipInfo(1, 10, kFirstGift, 0));
  EXPECT_FALSE(take(kSecondGift));
  EXPECT_TRUE(take(kFirstGift));
  EXPECT_FALSE(take(kFirstGift));
  EXPECT_EQ(goods(kFirstGift), 1);
  EXPECT_EQ(ask(), VipInfo(1, 10, kFirstGift, 1));

  EXPECT_EQ(pass(13, 13), VipInfo(1, 140, kSecondGift, 0));
  EXPECT_EQ(pass(2, 3), VipInfo(0, 140 - 2 * 8, kSecondGift, 0)) << "its end is told too";
  EXPECT_FALSE(take(kSecondGift));
  EXPECT_EQ(pass(60, 16), VipInfo(0, 0, 0, 0));
  EXPECT_EQ(wire.ask(0x1010, 9, i16(22107)).ReadByte(), 1);
  EXPECT_EQ(ask(), VipInfo(1, 10, kFirstGift, 1)) << "taken before";
}

TEST_F(BagTest, AChestIsOpenedWithItsKey) {
  CommandMessage chest = wire.ask(0x1010, 12, i16(27001));
  ASSERT_EQ(chest.ReadByte(), 1);
  ASSERT_EQ(chest.ReadInt(), 4);
  EXPECT_EQ(chest.ReadInt(), Property::Experience);
  EXPECT_EQ(chest.ReadInt(), 300);
  chest.ReadInt(), chest.ReadInt();  // gold
  EXPECT_EQ(chest.ReadInt(), 5) << "goods";
  EXPECT_EQ(chest.ReadByte(), 1);
  EXPECT_EQ(chest.ReadInt(), 20102);
  EXPECT_EQ(chest.ReadByte(), 1);
  EXPECT_EQ(player([](Player& it) { return it.lord.get(Property::LordLevel); }), 3);
  EXPECT_EQ(goods(26101), 0);
  EXPECT_EQ(goods(21011), 6);
  give(27001, 1);
  EXPECT_EQ(wire.ask(0x1010, 12, i16(27001)).ReadByte(), 0) << "the key is gone";
  EXPECT_EQ(wire.ask(0x1010, 12, i16(20102)).ReadByte(), 0);

  // The silver one holds a piece of equipment.
  player([](Player& it) { server::give(it, 87001, 300); });
  for (const int id : {26101, 27002, 26102}) give(id, 1);
  EXPECT_EQ(wire.ask(0x1010, 12, i16(27001)).ReadByte(), 1) << "a full bag has room for goods";
  EXPECT_EQ(wire.ask(0x1010, 12, i16(27002)).ReadByte(), 0);
  EXPECT_EQ(goods(26102), 1);
  player([](Player& it) { it.equipment.pop_back(); });
  EXPECT_EQ(wire.ask(0x1010, 12, i16(27002)).ReadByte(), 1);
  EXPECT_EQ(player([](Player& it) { return it.equipment.size(); }), 300u);
}

TEST_F(BagTest, EquipmentIsWornWithItsGems) {
  constexpr i32 kSword = 67001;
  constexpr i16 kGem = 21011;
  const auto attack = [&] { return player([](Player& it) { return int(it.lord.get(Property::Attack)); }); };
  const int before = attack();
  const auto insert = [&](int socket, int gem, Gems gems) {
    return wire.ask(0x1010, 3, kSword, u8(0), i32(0), u8(0), u8(2), u8(socket), i16(gem), gems).ReadByte();
  };
  EXPECT_EQ(insert(1, kGem, {}), 0) << "a green piece has one socket";
  EXPECT_EQ(insert(0, 20102, {}), 0);
  EXPECT_EQ(insert(0, kGem, {}), 1);
  const Gems gems{{u8(0), kGem}};
  const auto wear = [&](int slot, Gems set) {
    return wire.ask(0x1013, 3, u8(slot), kSword, u8(0), i32(wire.player), set).ReadByte();
  };
  EXPECT_EQ(wear(7, {}), 0) << "there is no such piece any more";
  EXPECT_EQ(wear(6, gems), 0);
  EXPECT_EQ(wear(7, gems), 1);
  EXPECT_EQ(attack(), before + 9 + 2);

  EXPECT_EQ(wire.ask(0x1010, 7, kSword, u8(0), gems).ReadByte(), 0) << "what is worn isn't sold";
  const auto remove = [&](int tool) {
    return wire.ask(0x1010, 18, kSword, u8(0), i32(wire.player), u8(7), u8(3), u8(0), kGem, gems, i16(tool))
        .ReadByte();
  };
  give(24104, 1);
  give(24111, 1);
  EXPECT_EQ(remove(24111), 0);
  EXPECT_EQ(remove(24104), 1);
  EXPECT_EQ(attack(), before + 9);
  EXPECT_EQ(wire.ask(0x1013, 1, u8(7)).ReadByte(), 1);
  EXPECT_EQ(wire.ask(0x1013, 1, u8(7)).ReadByte(), 0);
  EXPECT_EQ(attack(), before);
  EXPECT_EQ(wire.ask(0x1010, 7, kSword, u8(0), Gems()).ReadByte(), 1);
  EXPECT_TRUE(player([](Player& it) { return it.equipment.empty(); }));

  EXPECT_EQ(wire.ask(0x1010, 1, kGem).ReadByte(), 1);
  EXPECT_EQ(wire.ask(0x1010, 1, kGem).ReadByte(), 0);
  EXPECT_EQ(goods(21012), 1);
}

TEST_F(BagTest, TheSmithOffersForAnHour) {
  const auto offer = [&](int item = 0) {
    CommandMessage answer = wire.ask(0x1008, 34, i32(item));
    if (answer.ReadByte() != 1) return std::string();
    answer.ReadInt();
    answer.ReadString();
    return answer.ReadString();
  };
  const std::string first = offer();
  EXPECT_EQ(std::ranges::count(first, ','), 9);
  EXPECT_EQ(offer(), first);
  EXPECT_EQ(offer(24109), "") << "without a card";
  const auto buy = [&](int id, int count) {
    return wire.ask(0x1010, 5, i32(id), i32(count), u8(4), i32(Property::Gold)).ReadByte();
  };
  EXPECT_EQ(buy(StringToInteger(first), 2), 0);
  EXPECT_EQ(buy(81001, 1), 0);
  EXPECT_EQ(buy(StringToInteger(first), 1), 1);
  skip(3596);
  EXPECT_NE(offer(), first);
  give(24109, 1);
  EXPECT_NE(offer(24109), "");
  EXPECT_EQ(goods(24109), 0);
}

TEST_F(BagTest, TheFullestBagFitsIntoTheCitysReply) {
  player([](Player& it) {
    it.equipment.clear();
    for (int i = 0; i < 400; ++i) server::give(it, 87001);
    for (Equipment& piece : it.equipment) piece.gems = {{0, 21017}, {1, 21027}, {2, 21037}};
    for (int id = 20000; id < 28000; ++id)
      if (localData<LocalGoodsData>()->GetAllSingleValue(id)) it.goods[id] = 99999;
    for (int serial = 3; serial <= 24; ++serial)
      it.buildings.push_back({serial, 1006, 5 + serial % 15, 5, 9});
  });
  CommandMessage city = wire.ask(0x1008, 1);
  EXPECT_EQ(city.ReadByte(), 1);
  EXPECT_GT(city.BytesLeft(), 300 * 17);
}
