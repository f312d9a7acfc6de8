/*
 * Plays the storage replies of group 0x1010 and checks the bag, the equipment, the properties of
 * city and lord, and the timed effects. The first test proves that a cut or refused reply leaves
 * all of these alone; the others follow whole replies to their results. Some tests call the net
 * module's requests first, because a few replies rely on what was asked and some warnings come
 * before anything is sent.
 */
#include "GameClass/SubModule/BuildingDataModule/PropertyTimerData.h"
#include "GameClass/SubModule/StorageModule/StorageNetModule.h"
#include "tests/modules/GameModules.h"

using namespace server;
using testing::ElementsAre;

namespace {

constexpr int kSword = 67001, kGem = 21011;

struct Storage : GameModules {
  using Gems = List<u8, std::tuple<u8, i16>>;

  static int goods(int id) { return bag().GetGoodCount(id); }
  static int value(int property) { return int(city().GetModuleProperty(property)); }
  /// All that the replies here could change.
  static auto state() {
    // The bag hands out pointers. The pieces are copied, since equal pointers would hide a change
    // inside a piece.
    std::vector<Equipment> pieces;
    for (const EquipInfo* piece : bag().GetAllEquip()) pieces.push_back(*piece);
    return std::tuple(bag().GetAllStorageGoods(), pieces, city().GetModuleDoubleProList(),
                      lord().GetModuleDoubleProList(), playerData<PropertyTimerData>()->GetTimeCount());
  }
};

}  // namespace

TEST_F(Storage, ACutOrRefusedAnswerChangesNothing) {
  // Enough of each good is there that a reply wrongly applied could take one and be noticed.
  for (const int id : {kGem, 22001, 23105, 24104, 26010, 27001}) bag().AddGood(id, 9);
  bag().AddEquipFromID(kSword);
  city().SetModuleProperty(OperateSet, Property::Gold, 100);
  const auto before = state();
  const auto unchanged = [&] { return state() == before; };
  // Gives each reply twice: with status 1 but cut, and with status 0 but all its fields. The
  // second shows that the status decides, even if the rest could be read.
  const auto cut = [&](int action, const auto&... fields) {
    answerCut(unchanged, 0x1010, action, u8(1), fields...);
    answer(0x1010, action, u8(0), fields...);
    EXPECT_TRUE(unchanged()) << action;
  };
  const Gems gems{{u8(0), i16(kGem)}};
  cut(2, i16(kGem));
  cut(4, i32(kSword), u8(0), i32(0), u8(0), u8(2), u8(0), i16(kGem), gems);
  cut(6, i32(24104), i32(1), i32(5), i32(Property::Gold));
  cut(8, i32(kSword), u8(0), Gems(), i32(9));
  cut(10, i16(22001), u8(2), u8(1), List<u8, i16>{5020}, i32(2), i32(0), "2020-01-01 00:00:00", i32(99));
  cut(13, i32(2), i32(5002), i32(9), i32(5), List<u8, std::tuple<i32, u8>>{{24104, u8(1)}});
  cut(15, i16(Property::Gold), i32(5), i32(1));
  cut(17, i16(kGem), i32(1));
  cut(19, i32(kSword), u8(0), i32(0), u8(0), u8(3), u8(0), i16(kGem), gems, i16(24104));
  cut(21, u8(1), i32(kSword), u8(0), Gems(), i16(0));
  cut(23, i32(kSword), u8(0), Gems(), i16(3));
  // The count promises far more entries than follow. The 9 that can be read must not be credited
  // before the end is missed.
  answer(0x1010, 13, u8(1), i32(INT32_MAX), i32(5002), i32(9));
  EXPECT_TRUE(unchanged()) << "a list that ends early";
}

TEST_F(Storage, BoughtGoodsArePaidAndCounted) {
  city().SetModuleProperty(OperateSet, Property::StorageCap, 20000);
  city().SetModuleProperty(OperateSet, Property::Diamonds, 100);
  // The 15 is the price of all three together: 100 - 15 = 85.
  answer(0x1010, 6, u8(1), i32(24104), i32(3), i32(15), i32(Property::Diamonds));
  EXPECT_EQ(goods(24104), 3);
  EXPECT_EQ(value(Property::Diamonds), 85);
  EXPECT_TRUE(shows("购买成功"));
  // Equipment goes to the pieces rather than the goods, and one piece is added whatever the count
  // says.
  answer(0x1010, 6, u8(1), i32(kSword), i32(5), i32(15), i32(Property::Diamonds));
  EXPECT_EQ(bag().GetAllEquipCount(), 1);
  answer(0x1010, 8, u8(1), i32(kSword), u8(0), Gems(), i32(9));
  EXPECT_EQ(bag().GetAllEquipCount(), 0);
  EXPECT_EQ(value(Property::Gold), 9);
}

TEST_F(Storage, AGemChangesThePieceThatWaitsForIt) {
  bag().AddGood(kGem, 2);
  // Two pieces alike in id, owner and slot: the reply's fields fit both, so only the mark set
  // below tells which one is meant.
  for (int i = 0; i < 2; ++i) bag().AddEquipFromNPC(new EquipInfo(kSword, 0, 500, 7));
  EquipInfo* second = bag().GetEquiqInfo(1);
  second->SetEquipGem(true);
  answer(0x1010, 4, u8(1), i32(kSword), u8(0), i32(500), u8(7), u8(2), u8(1), i16(kGem), Gems());
  EXPECT_THAT(second->gems, ElementsAre(std::pair(1, kGem)));
  EXPECT_EQ(goods(kGem), 1);
  // Only the gem's 2 are counted. The pieces were added as already worn, so the sword's own attack
  // never went to the lord.
  EXPECT_EQ(lord().GetModuleProperty(Property::Attack), 2);

  bag().AddGood(24104, 1);
  // The second reply needs a marked piece again.
  second->SetEquipGem(true);
  // Takes the gem out of place 1: it returns to the bag, the 24104 is used up, and the attack it
  // gave is gone.
  answer(0x1010, 19, u8(1), i32(kSword), u8(0), i32(500), u8(7), u8(3), u8(1), i16(kGem),
         Gems{{u8(1), i16(kGem)}}, i16(24104));
  EXPECT_TRUE(second->gems.empty());
  EXPECT_EQ(goods(kGem), 2);
  EXPECT_EQ(goods(24104), 0);
  EXPECT_EQ(lord().GetModuleProperty(Property::Attack), 0);
}

TEST_F(Storage, UsedGoodsDoTheirWork) {
  for (const int id : {20104, 22001, 22003, 23105, 24113, 24119, 25110}) bag().AddGood(id, 1);
  answer(0x1010, 10, u8(1), i16(20104), u8(0));
  EXPECT_EQ(value(Property::Gold), 0) << "this city has no room for gold";
  city().SetModuleProperty(OperateSet, Property::StorageCap, 700);
  // This good is worth 1000 gold, but the warehouse takes no more than 700.
  answer(0x1010, 10, u8(1), i16(20104), u8(0));
  EXPECT_EQ(value(Property::Gold), 700);

  // The buffer ends with this statement, so the string keeps its own copy of the time for both
  // replies.
  const std::string now = GameDate().to_str(std::array<char, 20>().data(), 20);
  for (const int truce : {22001, 22003})
    answer(0x1010, 10, u8(1), i16(truce), u8(2), u8(1), List<u8, i16>{5020}, i32(2), i32(0), now, i32(900));
  auto* effects = playerData<PropertyTimerData>();
  EXPECT_EQ(effects->GetTimeCount(), 1) << "one truce replaces another";
  EXPECT_EQ(value(Property::CityState), 2);
  answer(0x1010, 10, u8(1), i16(24119), u8(4));
  // The good ends the truce, and the city's state is looked at after the next update of the
  // timers.
  effects->updateModule(1);
  EXPECT_EQ(value(Property::CityState), 0);

  lord().SetModuleProperty(OperateSet, Property::LordLevel, 2);
  answer(0x1010, 10, u8(1), i16(24113), u8(4));
  EXPECT_EQ(lord().GetModuleProperty(Property::Camp), 2);
  // These 3 spent points come back as free ones.
  lord().SetModuleProperty(OperateSet, Property::AttackPoints, 3);
  answer(0x1010, 10, u8(1), i16(23105), u8(3));
  EXPECT_EQ(lord().GetModuleProperty(Property::FreePoints), 3);
  answer(0x1010, 10, u8(1), i16(25110), u8(5));
  // Just the contents of the last gift are left, so the goods used before it are gone from the
  // bag.
  EXPECT_THAT(bag().GetAllStorageGoods(),
              ElementsAre(std::pair(20105, 1), std::pair(20109, 1), std::pair(24105, 5)));
}

TEST_F(Storage, AScoutIsGoneWhenHeHasReported) {
  bag().AddGood(24105, 2);
  // Reply 11 has no field for the good, so the item to take away has to be remembered from this
  // request.
  netModule<StorageNetModule>()->CTS_SpyBattleInfo(24105, 7);
  // This success only says that the scout is on his way; the good is still counted until reply 11.
  answer(0x1010, 10, u8(1), i16(24105), u8(4));
  answer(0x1010, 11, u8(0));
  EXPECT_TRUE(shows("使用道具失败"));
  EXPECT_EQ(goods(24105), 2);
  answer(0x1010, 11);
  EXPECT_TRUE(shows("侦察结果已通过邮件发送"));
  EXPECT_EQ(goods(24105), 1);
}

TEST_F(Storage, AsksBeforeSomethingIsLost) {
  auto* net = netModule<StorageNetModule>();
  city().SetModuleProperty(OperateSet, Property::StorageCap, 20000);
  city().SetModuleProperty(OperateSet, Property::Gold, 19500);
  // 19500 + 1000 is 500 over the limit of 20000, and that loss is named in the question. With a
  // full warehouse there is nothing to gain, so a plain refusal comes instead.
  net->CTS_UseProperty(20104);
  EXPECT_TRUE(shows("使用完会超出仓库容量,超出的500金币会消失,是否继续使用?"));
  city().SetModuleProperty(OperateSet, Property::Gold, 20000);
  net->CTS_UseProperty(20104);
  EXPECT_TRUE(shows("仓库已满"));
  city().SetModuleProperty(OperateSet, Property::Recruits, 5);
  net->CTS_UseProperty(20001);
  EXPECT_TRUE(shows("新兵数量已经达到上限"));
  net->CTS_OperateGoods(24104, 1, Property::Diamonds);
  EXPECT_TRUE(shows("钻石不足,请充值!"));
  // 300 pieces fill the bag, so the chest is refused before it is opened.
  for (int i = 0; i < 300; ++i) bag().AddEquipFromID(kSword);
  net->CTS_OpenChest(27002);
  EXPECT_TRUE(shows("背包空间不足"));
}

TEST_F(Storage, AChestShowsWhatWasInIt) {
  bag().AddGood(27001, 2);
  bag().AddGood(26101, 1);
  // The 2 is the number of entries. The first, 4, brings a list of ids with counts, here two
  // swords; the second, 5303, brings a single number, 70 experience. How an entry goes on depends
  // on its leading number.
  answer(0x1010, 12 + 1, u8(1), i32(2), i32(4), List<u8, std::tuple<i32, u8>>{{kSword, u8(2)}}, i32(5303),
         i32(70));
  EXPECT_EQ(bag().GetAllEquipCount(), 2);
  EXPECT_EQ(lord().GetModuleProperty(Property::Experience), 70);
  EXPECT_TRUE(shows("宝箱"));
  EXPECT_TRUE(shows("+1") && shows("+70"));
}
