#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/Property.h"
#include "GameFunction.h"
#include "ServerTest.h"
#include "server/Ledger.h"
#include "tests/support/TargetCases.h"

using namespace server;

namespace {

enum { kWarehouse = 1001, kGoldMine, kTenth = 1010, kEleventh = 1011 };  // growth quests
enum { kOffering = 2001, kEnded = 2003 };                                // event quests
enum { kVillages = 3001, kBandits = 3002, kWells = 3003 };               // monarch quests

struct QuestTest : ServerTest {
  QuestTest() {
    wire.enter();
    wire.hearsQuests = true;
  }
  template <class F>
  auto player(F use) {
    return server->game().use([&](World& world) { return use(*world.player(wire.player)); });
  }
  int value(Values Player::*store, int id) {
    return player([&](Player& it) { return int((it.*store).get(id)); });
  }
  void skip(int seconds) {
    server->game().use([&](World& world) { world.skipped += seconds; });
  }
  /// The statuses by the quests.
  std::map<int, int> list(uint16_t action) {
    CommandMessage answer = wire.ask(0x100d, action);
    std::map<int, int> statuses;
    EXPECT_EQ(answer.ReadByte(), 1);
    for (int left = answer.ReadShort(); left > 0; --left) {
      const int id = answer.ReadInt();
      statuses[id] = answer.ReadByte();
      if (action != 5) continue;
      answer.ReadString();
      answer.ReadInt();
    }
    EXPECT_EQ(answer.BytesLeft(), 0);
    return statuses;
  }
  bool accepts(uint16_t action, int quest) { return wire.ask(0x100d, action, i32(quest)).ReadByte() == 1; }
  /// What the server says next unasked, but for new mail.
  std::pair<int, int> hear(uint16_t action) {
    CommandMessage push = wire.next();
    while (push.Cmd() != 0x100d) push = wire.next();
    EXPECT_EQ(push.Action(), action);
    const int quest = push.ReadInt();
    return {quest, push.ReadByte()};
  }

  TestClient wire = client();
};

}  // namespace

TEST(QuestTarget, IsMeasuredAsInTheGame) {
  Player player;
  player.lord[Property::LordLevel] = 7;
  player.goods[20102] = 2;
  player.troops[5101] = {.home = 9, .wall = 4};
  player.research[5101] = 3;
  player.city[Property::Glory] = 11;
  player.buildings = {{.serial = 1, .type = 1006, .level = 2}, {.serial = 2, .type = 1006, .level = 5}};
  player.works = {{.type = TimeBuilding, .serial = 1}, {.type = TimeTechnic, .id = 5101}};
  for (const auto& [kind, id, sub, expected] : kTargetCases)
    EXPECT_EQ(progress(player, {kind, id, sub}), expected) << kind << " " << id;
}

TEST_F(QuestTest, AFinishedQuestStaysSoAndMakesRoomForTheNext) {
  auto quests = list(3);
  EXPECT_EQ(quests.size(), 10);
  EXPECT_EQ(quests[kWarehouse], 0);
  EXPECT_FALSE(accepts(10, kWarehouse));

  player(
      [](Player& it) { it.buildings.push_back({.serial = 9, .type = BuildingType::Warehouse, .level = 1}); });
  EXPECT_EQ(hear(9), std::pair(int(kWarehouse), 1)) << "at once, without being asked";
  player([](Player& it) { it.buildings.pop_back(); });
  EXPECT_EQ(list(3)[kWarehouse], 1);

  const int experience = value(&Player::lord, Property::Experience);
  EXPECT_TRUE(accepts(10, kWarehouse));
  EXPECT_FALSE(accepts(10, kWarehouse));
  EXPECT_EQ(value(&Player::lord, Property::Experience), experience + 20);
  quests = list(3);
  EXPECT_FALSE(quests.contains(kWarehouse));
  EXPECT_TRUE(quests.contains(kEleventh));
}

TEST_F(QuestTest, AnEventTakesItsOfferingOnce) {
  EXPECT_FALSE(list(1).contains(kEnded));
  player([](Player& it) { it.goods[26010] = 9; });
  EXPECT_FALSE(accepts(7, kOffering));
  player([](Player& it) { it.goods[26010] = 25; });
  const int diamonds = value(&Player::city, Property::Diamonds);
  EXPECT_TRUE(accepts(7, kOffering));
  EXPECT_FALSE(accepts(7, kOffering));
  EXPECT_FALSE(accepts(7, kEnded));
  EXPECT_EQ(player([](Player& it) { return it.goods.get(26010); }), 15);
  EXPECT_EQ(value(&Player::city, Property::Diamonds), diamonds + 50);
  EXPECT_EQ(list(1)[kOffering], 1);
}

TEST_F(QuestTest, TheLordIsAwayForOneQuestAtATime) {
  player([](Player& it) { it.lord[Property::LordLevel] = 3; });
  EXPECT_EQ(list(5)[kBandits], 1);
  EXPECT_EQ(list(5)[kWells], 0);
  const int actionPoints = value(&Player::lord, Property::ActionPoints);
  EXPECT_FALSE(accepts(12, kWells));
  EXPECT_TRUE(accepts(12, kVillages));
  EXPECT_FALSE(accepts(12, kBandits));
  EXPECT_EQ(value(&Player::lord, Property::ActionPoints), actionPoints - 1);
  EXPECT_EQ(list(5)[kVillages], 2);

  const int experience = value(&Player::lord, Property::Experience);
  skip(299);
  wire.tell(0x100d, 5);
  EXPECT_EQ(hear(14), std::pair(int(kVillages), 3)) << "the game's clock may be ahead";
  wire.next();
  EXPECT_EQ(value(&Player::lord, Property::Experience), experience + 20);
  skip(600);
  EXPECT_EQ(hear(14), std::pair(int(kVillages), 1));
  EXPECT_EQ(player([](Player& it) { return it.mails.back().type; }), 400);

  player([](Player& it) { it.lord[Property::ActionPoints] = 1; });
  EXPECT_FALSE(accepts(12, kBandits)) << "it takes two";
}

TEST_F(QuestTest, ASpeedUpIsAnsweredBeforeTheQuestEnds) {
  EXPECT_TRUE(accepts(12, kVillages));
  const auto speedUp = [this] {
    return wire.ask(0x100d, 16, i32(kVillages), u8(0), i32(Property::Diamonds));
  };
  player([](Player& it) { it.city[Property::Diamonds] = 2; });
  EXPECT_EQ(speedUp().ReadByte(), 0) << "too dear";
  player([](Player& it) { it.city[Property::Diamonds] = 100; });
  CommandMessage answer = speedUp();
  EXPECT_EQ(answer.ReadByte(), 1);
  EXPECT_EQ(answer.ReadInt(), kVillages);
  const int gained = answer.ReadInt(), price = answer.ReadInt();
  EXPECT_NEAR(gained, 300, 2);
  EXPECT_EQ(price, 3 * GetSpeedUpTimeToMoney(0, gained));
  EXPECT_EQ(value(&Player::city, Property::Diamonds), 100 - price);
  EXPECT_EQ(hear(14), std::pair(int(kVillages), 3));
  EXPECT_EQ(speedUp().ReadByte(), 0) << "it is over";
}
