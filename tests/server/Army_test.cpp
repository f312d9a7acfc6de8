#include <gmock/gmock.h>

#include <functional>

#include "GameClass/Rules/BattleReport.h"
#include "GameClass/Rules/MailRules.h"
#include "ServerTest.h"

using namespace server;
using testing::ElementsAre;

namespace {

constexpr int kWolf = 14001, kGoblins = 14002, kGoblinChief = 15001;

/// Two players with 300 soldiers each, at home in neighbouring cells, no longer newcomers.
struct ArmyTest : ServerTest {
  template <class Use>
  auto world(Use use) {
    return server->game().use(use);
  }

  ArmyTest() {
    wire.enter();
    other.enter();
    for (const int id : {wire.player, other.player}) {
      world([id](World& world) {
        Player& player = *world.player(id);
        player.effects.clear();
        player.city[5020] = 0;
        player.x = 10 + id % 10;
        player.y = 20;
        player.research[5101] = 1;
        player.troops[5101] = {300, 0};
        player.buildings.push_back({9, 1008, 8, 8, 1});
      });
    }
  }

  void skip(int seconds) {
    world([&](World& world) { world.skipped += seconds; });
  }
  std::vector<int> soldiers(const TestClient& client) {
    const Troops troops = world([&](World& world) { return world.player(client.player)->troops.get(5101); });
    return {troops.home, troops.wall};
  }
  static TroopList army(int count) { return {{u16(5101), count}, {u16(5102), 0}}; }
  /// The march's begin, or "" when it was refused.
  std::string march(TestClient& client, int type, int target, int count, int& seconds) {
    client.tell(0x100e, 13, u8(type), target, army(count), 1);
    CommandMessage answer = hear(client, 14);  // the mail of an attack may come before
    if (answer.ReadByte() != 1) return "";
    EXPECT_EQ(answer.ReadInt(), target);
    answer.ReadByte();
    const std::string begin = answer.ReadString();
    seconds = answer.ReadInt();
    return begin;
  }
  /// The next push of the army's group; others, such as that of a mail, are passed over.
  static CommandMessage hear(TestClient& client, int action) {
    for (;;) {
      CommandMessage push = client.next();
      if (push.Cmd() == 0x100e && push.Action() == action) return push;
    }
  }
  /// The next battle's end, which comes by mail too.
  static BattleReport hearBattle(TestClient& client) {
    CommandMessage push = hear(client, 20);
    const BattleReport report = readBattleReport(&push);
    EXPECT_TRUE(push.CheckError() == 0 && push.BytesLeft() == 0);
    EXPECT_EQ(client.next().Action(), 22);
    return report;
  }

  TestClient wire = client(), other = client();
  int seconds = 0;
};

}  // namespace

TEST_F(ArmyTest, TrainsAndGarrisonsWithinItsLimits) {
  EXPECT_EQ(wire.ask(0x100e, 1, army(201)).ReadByte(), 0) << "500 is the troop cap";
  EXPECT_EQ(wire.ask(0x100e, 1, TroopList{{u16(5102), 1}}).ReadByte(), 0) << "not researched";
  EXPECT_EQ(wire.ask(0x100e, 1, army(-5)).ReadByte(), 0);
  CommandMessage trained = wire.ask(0x100e, 1, army(200));
  EXPECT_EQ(trained.ReadByte(), 1);
  EXPECT_EQ(trained.ReadInt(), 2000) << "magicka";
  EXPECT_EQ(wire.ask(0x100e, 3, army(201)).ReadByte(), 0) << "the tower holds 200";
  EXPECT_EQ(wire.ask(0x100e, 3, army(200)).ReadByte(), 1);
  EXPECT_THAT(soldiers(wire), ElementsAre(500, 200));
}

TEST_F(ArmyTest, ComesHomeFromAMonsterAlsoAfterARestart) {
  EXPECT_EQ(march(wire, 0, kWolf, 141, seconds), "") << "more than the lord commands";
  const std::string begin = march(wire, 0, kWolf, 100, seconds);
  EXPECT_THAT(soldiers(wire), ElementsAre(200, 0));
  EXPECT_EQ(march(wire, 0, kWolf, 1, seconds), "") << "one march at once";

  skip(seconds);
  const BattleReport report = hearBattle(wire);
  EXPECT_TRUE(report.attacker.won);
  EXPECT_EQ(report.begin, begin);
  EXPECT_GT(report.attacker.gold, 0);
  CommandMessage list = wire.ask(0x100e, 16);
  EXPECT_EQ(list.ReadShort(), 1);

  EXPECT_EQ(wire.ask(0x100e, 1, army(300)).ReadByte(), 1) << "the barracks are filled meanwhile";
  world([](World& world) { world = World::read(world.write()); });
  skip(seconds);
  hear(wire, 25);
  const int lost = report.attacker.losses[0];
  EXPECT_LT(lost, 5);
  EXPECT_THAT(soldiers(wire), ElementsAre(600 - lost, 0));
}

TEST_F(ArmyTest, ABossBeatsItUntilItIsStrongEnough) {
  world([&](World& world) { world.player(wire.player)->lord[5212] = 1000; });
  ASSERT_NE(march(wire, 0, kGoblinChief, 100, seconds), "");
  skip(seconds);
  EXPECT_FALSE(hearBattle(wire).attacker.won);
  EXPECT_THAT(soldiers(wire), ElementsAre(200, 0));

  world([&](World& world) { world.player(wire.player)->troops[5101].home = 1000; });
  ASSERT_NE(march(wire, 0, kGoblinChief, 1000, seconds), "");
  skip(seconds);
  const BattleReport report = hearBattle(wire);
  ASSERT_EQ(report.attacker.prizes.size(), 1u);
  world([&](World& world) {
    EXPECT_EQ(world.player(wire.player)->equipment.back().id, report.attacker.prizes[0].id);
  });
}

TEST_F(ArmyTest, AWornWeaponFavoursTheClassOnItsCard) {
  const int axe = 87001, bow = 87101;
  const auto losses = [&](int weapon, int owner) {
    world([&](World& world) {
      Player& player = *world.player(wire.player);
      player.troops[5101].home = 1000;
      player.lord[5212] = 1000;
      player.lord[Property::ActionPoints] = 9;
      player.equipment = {{.id = weapon, .owner = owner, .slot = owner ? 7 : 0}};
    });
    EXPECT_NE(march(wire, 0, kGoblinChief, 1000, seconds), "");
    skip(seconds);
    const int lost = hearBattle(wire).attacker.losses[0];
    skip(seconds);
    hear(wire, 25);
    return lost;
  };
  const int usual = losses(axe, 0);
  EXPECT_EQ(losses(bow, wire.player), usual);
  EXPECT_LT(losses(axe, wire.player), usual * 0.9);
}

TEST_F(ArmyTest, ARecalledMarchIsHomeAfterAsLongAgain) {
  const std::string begin = march(wire, 0, kGoblins, 100, seconds);
  skip(50);
  EXPECT_EQ(wire.ask(0x100e, 21, begin, kGoblins).ReadByte(), 1);
  EXPECT_EQ(wire.ask(0x100e, 21, begin, kGoblins).ReadByte(), 0);
  skip(51);
  CommandMessage home = hear(wire, 25);
  EXPECT_EQ(home.ReadInt(), kGoblins);
  EXPECT_EQ(home.ReadString(), begin);
  EXPECT_EQ(home.ReadInt(), 100);
  EXPECT_THAT(soldiers(wire), ElementsAre(300, 0));
}

TEST_F(ArmyTest, WarHasToBeDeclaredAndTheChallengedMayStrikeAtOnce) {
  EXPECT_EQ(march(wire, 1, other.player, 100, seconds), "");
  EXPECT_EQ(wire.ask(0x100e, 11, wire.player).ReadByte(), 0);
  EXPECT_EQ(wire.ask(0x100e, 11, other.player).ReadByte(), 1);
  EXPECT_EQ(wire.ask(0x100e, 11, other.player).ReadByte(), 0);
  EXPECT_EQ(march(wire, 1, other.player, 100, seconds), "") << "it begins after three minutes";
  EXPECT_EQ(other.next().Action(), 22) << "he has mail";
  EXPECT_NE(march(other, 1, wire.player, 100, seconds), "");
  skip(180);
  EXPECT_NE(march(wire, 1, other.player, 100, seconds), "");

  skip(seconds);
  for (TestClient* client : {&wire, &other}) {
    const BattleReport report = hearBattle(*client);
    EXPECT_TRUE(report.attacker.won) << "nobody was on the walls";
    EXPECT_GT(report.attacker.gold, 0);
  }
  world([&](World& world) {
    for (const int id : {wire.player, other.player}) EXPECT_EQ(world.player(id)->wars.enemies.size(), 1u);
    EXPECT_GE(world.player(other.player)->mails.size(), 3u);
  });
}

TEST_F(ArmyTest, ATruceEndsWarsThatHaveNotBegun) {
  constexpr i16 kTruce = 22001;
  for (const int id : {wire.player, other.player})
    world([id](World& world) { world.player(id)->goods[kTruce] = 1; });
  wire.ask(0x100e, 11, other.player);
  EXPECT_EQ(other.next().Action(), 22);
  ASSERT_NE(march(other, 1, wire.player, 100, seconds), "");
  skip(50);
  other.tell(0x1010, 9, kTruce);
  EXPECT_EQ(hear(other, 22).ReadByte(), 1) << "his army turns back";
  EXPECT_EQ(other.next().Cmd(), 0x100a) << "with a mail that tells why";
  EXPECT_EQ(other.next().ReadByte(), 1);
  EXPECT_EQ(hear(wire, 48).ReadInt(), other.player);
  EXPECT_EQ(wire.ask(0x100e, 11, other.player).ReadByte(), 0) << "he is protected";
  EXPECT_EQ(other.ask(0x100e, 11, wire.player).ReadByte(), 0) << "and begins no war himself";

  world([this](World& world) { world.player(other.player)->city[5020] = 0; });
  wire.ask(0x100e, 11, other.player);
  skip(180 + 3600);
  CommandMessage refused = wire.ask(0x1010, 9, kTruce);
  EXPECT_EQ(refused.ReadByte(), 0);
  EXPECT_NEAR(refused.ReadInt(), 47 * 3600, 5);
  EXPECT_THAT(soldiers(other), ElementsAre(300, 0));
}

TEST_F(ArmyTest, TheChallengedBeginsTheWarWithHisFirstStrike) {
  constexpr i16 kTruce = 22001;
  world([this](World& world) {
    Player& player = *world.player(other.player);
    player.lord[Property::Stamina] = 500;
    player.goods[kTruce] = 1;
  });
  wire.ask(0x100e, 11, other.player);
  ASSERT_NE(march(other, 1, wire.player, 100, seconds), "");
  ASSERT_LT(seconds, 180);
  skip(seconds);
  hearBattle(other);
  CommandMessage refused = other.ask(0x1010, 9, kTruce);
  EXPECT_EQ(refused.ReadByte(), 0) << "he can't hide now";
  EXPECT_NEAR(refused.ReadInt(), 48 * 3600, 5);
  EXPECT_NE(march(wire, 1, other.player, 100, seconds), "");
}

TEST_F(ArmyTest, TurnsBackWhenTheTwoMayNotFightAnyMore) {
  const std::function<void(World&)> changes[] = {
      [this](World& world) { world.player(other.player)->city[5020] = 2; },
      [this](World& world) { world.player(wire.player)->city[5020] = 2; },
      [this](World& world) { world.player(other.player)->wars.declared[wire.player] -= 3 * 24 * 3600; },
      [this](World& world) {
        world.alliances[3] = {.name = "Lions", .president = other.player, .members = {wire.player}};
        updateMemberships(world);
      },
  };
  for (const auto& change : changes) {
    world([this](World& world) {
      for (const int id : {wire.player, other.player}) world.player(id)->city[5020] = 0;
      world.player(other.player)->wars.declared[wire.player] = world.now();
      world.player(wire.player)->wars.challengers = {other.player};
    });
    const std::string begin = march(wire, 1, other.player, 100, seconds);
    ASSERT_NE(begin, "");
    world(change);
    skip(seconds);
    CommandMessage turned = hear(wire, 22);
    EXPECT_EQ(turned.ReadByte(), 1);
    EXPECT_EQ(turned.ReadString(), begin);
    skip(seconds);
    CommandMessage home = hear(wire, 25);
    EXPECT_EQ(home.ReadInt(), other.player);
    EXPECT_EQ(home.ReadString(), begin) << "the game finds the march by it";
    EXPECT_THAT(soldiers(wire), ElementsAre(300, 0));
    const Mail told = world([this](World& world) { return world.player(wire.player)->mails.back(); });
    EXPECT_EQ(told.type, MessageType::TurnedBack);
    EXPECT_EQ(told.text, std::to_string(other.player));
  }
}

TEST_F(ArmyTest, AFallenCityFindsANewPlace) {
  world([this](World& world) {
    Player& victim = *world.player(other.player);
    victim.city[Property::WallEndurance] = 1;
    victim.wars.declared[wire.player] = world.now();
    world.player(wire.player)->wars.challengers = {other.player};
  });
  ASSERT_NE(march(wire, 2, other.player, 100, seconds), "");
  skip(seconds);
  hearBattle(wire);
  hearBattle(other);
  hear(other, 49);
  EXPECT_EQ(wire.ask(0x1011, 11).ReadByte(), 0) << "he has no item for it";
  EXPECT_EQ(other.ask(0x1011, 11).ReadByte(), 1);
  EXPECT_EQ(other.ask(0x100e, 50).BytesLeft(), 0);
  world([this](World& world) {
    EXPECT_GE(world.player(other.player)->x, 0);
    EXPECT_EQ(world.player(other.player)->city.get(5020), 0);
    world.player(wire.player)->goods[24102] = 1;
  });
  EXPECT_EQ(wire.ask(0x1011, 11).ReadByte(), 1);
  EXPECT_EQ(wire.ask(0x1011, 11).ReadByte(), 0) << "the item is used up";
}

namespace {

/// The second player asks for help against a third.
struct SupportTest : ArmyTest {
  SupportTest() {
    foe.enter();
    world([this](World& world) {
      Player &host = *world.player(other.player), &attacker = *world.player(foe.player);
      attacker = host;
      attacker.id = foe.player;
      attacker.accounts.clear();
      attacker.troops[5101].home = 1000;
      attacker.lord[Property::Command] = 1000;
      host.wars.challengers.insert(foe.player);
      host.wars.declared[foe.player] = attacker.wars.declared[host.id] = world.now() - 200;
      world.alliances[3] = {.name = "Lions", .president = host.id, .members = {wire.player}};
      updateMemberships(world);
    });
  }
  CommandMessage sendSupport(int count) {
    const List<u8, std::tuple<i32, u8, i32, i32, i32>> soldiers = {{count, 1, 9, 9, 9}, {}, {}, {}, {}, {}};
    return wire.ask(0x100e, 26, 3, other.player, soldiers, 1);
  }
  /// Its way in seconds; the ally has heard of the army, too.
  int support(int count) {
    CommandMessage answer = sendSupport(count);
    EXPECT_EQ(answer.ReadByte(), 1);
    EXPECT_EQ(answer.ReadInt(), other.player);
    const int way = answer.ReadInt();
    EXPECT_EQ(hear(other, 41).ReadInt(), wire.player);
    return way;
  }
  i16 guests() { return i16(other.ask(0x100e, 35).ReadByte()); }

  TestClient foe = client();
};

}  // namespace

TEST_F(SupportTest, AnAllyDefendsTheCityAndComesHome) {
  const int way = support(100);
  EXPECT_THAT(soldiers(wire), ElementsAre(200, 0));
  EXPECT_EQ(sendSupport(10).ReadByte(), 0) << "one army for each ally";
  skip(way);
  EXPECT_EQ(hear(wire, 40).ReadInt(), other.player);
  EXPECT_EQ(guests(), 1);
  other.ask(0x100c, 145, other.player, 3);
  CommandMessage asked = wire.ask(0x100c, 147, 3);
  EXPECT_EQ(asked.ReadUShort(), 1);
  EXPECT_EQ(asked.ReadInt(), other.player);
  asked.ReadString();
  EXPECT_EQ(asked.ReadByte(), 1) << "one army helps him already";

  ASSERT_NE(march(foe, 1, other.player, 20, seconds), "");
  skip(seconds);
  const BattleReport report = hearBattle(other);
  EXPECT_TRUE(report.defender.won) << "nobody else was on the walls";
  ASSERT_EQ(report.allies.size(), 1u);
  EXPECT_EQ(report.allies[0].counts[0], 100);
  const int left = 100 - report.allies[0].losses[0];
  EXPECT_LT(left, 100);
  world([&](World& world) {
    const Mail& mail = world.player(wire.player)->mails.back();
    EXPECT_EQ(mail.type, 204);
    EXPECT_EQ(mail.text,
              std::to_string(other.player) + ",1,1,1,0,0,0,0,0," + std::to_string(left) + ",0,0,0,0,0");
    world = World::read(world.write());
  });

  CommandMessage war = other.ask(0x100c, 29, u32(3));
  EXPECT_EQ((std::tuple{war.ReadByte(), war.ReadInt(), war.ReadInt(), war.ReadInt(), war.ReadInt()}),
            std::tuple(1, 3, 3, 0, 1))
      << "a victory, no attack, a defence";

  skip(24 * 3600);
  EXPECT_EQ(guests(), 0);
  skip(way);
  EXPECT_EQ(hear(wire, 25).ReadInt(), other.player);
  EXPECT_THAT(soldiers(wire), ElementsAre(200 + left, 0));
}

TEST_F(SupportTest, ABeatenAllyHasNoMarchLeft) {
  skip(support(10));
  ASSERT_NE(march(foe, 1, other.player, 900, seconds), "");
  skip(seconds);
  EXPECT_FALSE(hearBattle(other).defender.won);
  EXPECT_EQ(hear(other, 37).ReadInt(), wire.player) << "it leaves the city's garrison";
  CommandMessage home = hear(wire, 25);
  home.ReadInt();
  home.ReadString();
  EXPECT_EQ(home.ReadInt(), 0);
  EXPECT_EQ(wire.ask(0x100e, 16).ReadShort(), 0);
  EXPECT_EQ(guests(), 0);
  EXPECT_THAT(soldiers(wire), ElementsAre(290, 0));
}

TEST_F(SupportTest, TheArmyIsCalledBackOrSentHome) {
  int way = support(100);
  const std::string begin =
      world([this](World& world) { return timeText(world.player(wire.player)->marches.out[0].begin); });
  EXPECT_EQ(wire.ask(0x100e, 21, begin, other.player).ReadByte(), 0) << "it is no attack";
  skip(1);
  CommandMessage answer = wire.ask(0x100e, 28, 3, other.player);
  EXPECT_EQ(answer.ReadByte(), 1);
  EXPECT_EQ(answer.ReadInt(), other.player);
  EXPECT_EQ(hear(other, 37).ReadInt(), wire.player);
  EXPECT_EQ(wire.ask(0x100e, 28, 3, other.player).ReadByte(), 0);
  skip(2);
  hear(wire, 25);
  EXPECT_THAT(soldiers(wire), ElementsAre(300, 0));

  way = support(50);
  skip(way);
  hear(wire, 40);
  other.tell(0x100e, 30, 3, wire.player);
  EXPECT_EQ(hear(other, 32).ReadInt(), wire.player);
  EXPECT_EQ(hear(wire, 38).ReadInt(), other.player);
  EXPECT_EQ(guests(), 0);
  other.tell(0x100e, 30, 3, wire.player);
  EXPECT_EQ(hear(other, 32).ReadByte(), 0) << "a refusal has the number of the answer";
  skip(way);
  hear(wire, 25);
  EXPECT_THAT(soldiers(wire), ElementsAre(300, 0));
}

TEST_F(SupportTest, OnlyAlliesWithRoomWhoCanBeAttackedAreSupported) {
  const auto refused = [this](auto change) {
    const World before = world([](World& world) { return world; });
    world(change);
    EXPECT_EQ(sendSupport(10).ReadByte(), 0);
    world([&before](World& world) { world = before; });
  };
  const int host = other.player, own = wire.player;
  refused([](World& world) {
    world.alliances[3].members.clear();
    updateMemberships(world);
  });
  refused([host](World& world) { world.player(host)->city[5020] = 2; });
  refused([own](World& world) { world.player(own)->city[5020] = 1; });
  refused([host](World& world) { world.player(host)->marches.guests = {1, 2, 3}; });
  refused([own](World& world) { world.player(own)->lord[5309] = 0; });
  support(10);
}
