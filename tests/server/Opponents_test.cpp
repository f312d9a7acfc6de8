#include <gmock/gmock.h>

#include "GameClass/Rules/BattleReport.h"
#include "GameClass/Rules/BattleRules.h"
#include "ServerTest.h"

using namespace server;

namespace {

constexpr int kHour = 3600, kDay = 24 * kHour;
constexpr int kFoes[] = {1000007, 1000020, 1000033, 1000046, 1000059};

/// A new player among the opponents.
struct OpponentsTest : ServerTest {
  OpponentsTest() {
    start({}, true);
    wire = std::make_unique<TestClient>(server->game().port());
    wire->enter();
    wire->tell(0x1012, 3, "Bo", u8(1), u8(3));
    wire->next();
    EXPECT_EQ(wire->next().ReadByte(), 1);
  }
  template <class Use>
  auto world(Use use) {
    return server->game().use(use);
  }
  template <class Use>
  auto self(Use use) {
    return world([&](World& world) { return use(*world.player(wire->player)); });
  }
  void skip(int seconds) {
    world([&](World& world) { world.skipped += seconds; });
  }
  /// He has an army, half of it on the walls, and is no newcomer any more.
  void growUp() {
    self([](Player& player) {
      player.effects.clear();
      player.city[Property::CityState] = 0;
      player.research[5101] = 1;
      player.buildings.push_back({9, 1008, 8, 8, 2});
      player.troops[5101] = {800, 400};
    });
  }

  std::unique_ptr<TestClient> wire;
};

}  // namespace

TEST_F(OpponentsTest, ANewcomerLivesAmongThemInPeace) {
  world([&](World& world) {
    const Player& own = *world.player(wire->player);
    const auto near = std::ranges::count_if(world.players, [&own](const auto& entry) {
      return std::hypot(own.x - entry.second.x, own.y - entry.second.y) < 10;
    });
    EXPECT_GT(near, 5);
  });
  skip(6 * kDay);
  const auto isAboutWar = [](const Mail& mail) { return mail.type >= 200; };
  EXPECT_EQ(self([&](Player& player) { return std::ranges::count_if(player.mails, isAboutWar); }), 0);
}

TEST_F(OpponentsTest, WhoseCityHeFelledMayFellHisOnce) {
  growUp();
  const int foe = kFoes[1];
  world([this, foe](World& world) { world.player(foe)->wars.declared[wire->player] = world.now(); });
  self([foe](Player& player) {
    player.wars.challengers = {foe};
    player.troops[5101].home = player.lord[Property::Command] = 9000;
    player.research[5101] = 10;
  });
  wire->tell(0x100e, 13, u8(2), foe, TroopList{{u16(5101), 9000}}, 0);
  while (wire->next().Action() != 14) {
  }
  int falls = 0;
  for (int hour = 0; hour < 30 * 24; ++hour) {
    skip(kHour);
    self([&falls](Player& player) {
      if (player.city[Property::CityState] != 3) return;
      ++falls;
      player.troops[5101] = {300, 200};
      player.city[Property::CityState] = 0;
      std::tie(player.x, player.y) = std::pair(150, 160);
    });
  }
  EXPECT_EQ(falls, 1);
  world([foe](World& world) { EXPECT_GE(world.player(foe)->x, 0) << "he has a new place"; });
}

TEST_F(OpponentsTest, TheyPlunderHimAtMostTwiceADayAndNeverDestroyHisCity) {
  growUp();
  std::vector<time_t> raids;
  for (int hour = 0; hour < 20 * 24; ++hour) {
    skip(kHour);
    self([&raids](Player& player) {
      for (const Mail& mail : player.mails) raids.insert(raids.end(), mail.type == 203, player.raided);
      player.mails.clear();
      EXPECT_EQ(player.city[Property::CityState], 0);
      EXPECT_GT(player.city[Property::Gold], 0);
    });
  }
  EXPECT_GT(raids.size(), 5u);
  for (size_t i = 2; i < raids.size(); ++i) EXPECT_GE(raids[i] - raids[i - 2], kDay);
}

TEST_F(OpponentsTest, TheyHelpTheirAlliesAndAskThemForHelp) {
  growUp();
  world([this](World& world) {
    world.alliances[6].members.push_back(wire->player);
    updateMemberships(world);
  });
  wire->tell(0x100c, 145, wire->player, 6);
  while (wire->next().Action() != 146) {
  }
  skip(2 * kHour);
  EXPECT_EQ(self([](Player& player) { return player.marches.guests.size(); }), 2u);
  skip(5 * kDay);
  EXPECT_EQ(self([](Player& player) { return player.marches.guests.size(); }), 0u);
  EXPECT_EQ(self([](Player& player) { return player.wars.challengers.count(kFoes[2]); }), 0u);

  world([this](World& world) {
    std::erase(world.alliances[6].members, wire->player);
    updateMemberships(world);
  });
  wire->tell(0x100e, 11, kFoes[2]);
  while (wire->next().Action() != 12) {
  }
  skip(2 * kHour);
  world([](World& world) { EXPECT_GT(world.player(kFoes[2])->marches.guests.size(), 0u); });
}

TEST_F(OpponentsTest, EachIsStrongerThanTheOneBefore) {
  skip(kHour);
  world([](World& world) {
    const auto attack = [&](int attackerID, int defenderID) {
      const Player &attacker = *world.player(attackerID), &defender = *world.player(defenderID);
      ArmyRules::Troops army, garrison;
      for (const auto& [soldier, troops] : attacker.troops) army[soldier] = troops.home;
      const double share = attacker.lord.get(Property::Command) / ArmyRules::weight(army);
      for (auto& [soldier, count] : army) count = int(count * std::min(share, 1.0));
      for (const auto& [soldier, troops] : defender.troops) garrison[soldier] = troops.wall;
      BattleRules::Side attackers, defenders;
      BattleRules::addArmy(attackers, armyOwner(attacker), army);
      BattleRules::addArmy(defenders, armyOwner(defender), garrison);
      BattleRules::addDefences(defenders, defender.city);
      return BattleRules::fight(attackers, defenders).attackerWon;
    };
    for (size_t i = 1; i < std::size(kFoes); ++i) {
      EXPECT_TRUE(attack(kFoes[i], kFoes[i - 1])) << i;
      EXPECT_FALSE(attack(kFoes[i - 1], kFoes[i])) << i;
    }
  });
}
