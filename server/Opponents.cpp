#include "server/Opponents.h"

#include <algorithm>
#include <cmath>

#include "GameClass/Rules/BattleInfo.h"
#include "GameClass/Rules/BattleRules.h"
#include "server/Feature.h"
#include "server/Inhabitants.h"
#include "server/WorldMap.h"

namespace server {

namespace {

constexpr int kTurn = 600;
constexpr int kBetweenWars = 4 * kDay;   // of one opponent; each lasts two days
constexpr int kBetweenRaids = kDay / 2;  // of all opponents on one player
constexpr int kFarthest = 30;            // cells, to whom they declare war
constexpr int kFewest = 20;              // soldiers in a raid

/// As much of the troops as the share says.
ArmyRules::Troops part(ArmyRules::Troops troops, double share) {
  for (auto& [soldier, count] : troops) count = int(std::ceil(count * share));
  return troops;
}

/// The soldiers that he can lead away from his walls.
ArmyRules::Troops army(const Player& self) {
  ArmyRules::Troops troops;
  for (const auto& [soldier, count] : self.troops) troops[soldier] = count.home - count.wall;
  // Less than one of each class, which `part` may round up.
  const double command = self.lord.get(Property::Command) - 6 * ArmyRules::weight(Property::LastSoldier);
  return part(troops, std::clamp(command / std::max(ArmyRules::weight(troops), 1), 0.0, 1.0));
}

void tendCity(GameServer& game, Player& self) {
  if (self.x < 0) moveCity(self, game.world().cellForNewcomer());
  for (const Building& building : self.buildings)
    if (building.stored > 0) act(game, self, 0x1008, 40, u8(0), building.serial);

  // He trains the class of which he has the fewest.
  const auto home = [&self](const auto& research) { return self.troops.get(research.first).home; };
  if (const auto least = std::ranges::min_element(self.research, {}, home); least != self.research.end()) {
    const ArmyRules::Price price = ArmyRules::trainingPrice(least->first, least->second);
    const int count =
        std::min({ArmyRules::trainingRoom(troopsAtHome(self), int(self.lord.get(Property::TroopCap))),
                  int(self.city.get(Property::Magicka)) / std::max(price.magicka, 1),
                  int(self.city.get(Property::Recruits)) / price.recruits});
    if (count > 0) act(game, self, 0x100e, 1, TroopList{{u16(least->first), count}});
  }

  manWalls(self);
}

/// An army about as strong as the other's soldiers at home. Empty when all he has is far weaker.
ArmyRules::Troops match(const Player& self, const Player& other) {
  const ArmyRules::Troops all = army(self);
  BattleRules::Side own, others;
  BattleRules::addArmy(own, armyOwner(self), all);
  BattleRules::addArmy(others, armyOwner(other), troopsAtHome(other));
  const auto [won, loss] = BattleRules::fight(own, others);
  if (!won) return loss > 0.5 ? all : ArmyRules::Troops();
  // Half the soldiers are a quarter as strong.
  const double share = std::sqrt(1 - (1 - loss) * (1 - loss));
  return part(all, std::min(std::max(share, double(kFewest) / std::max(ArmyRules::count(all), 1)), 1.0));
}

bool mayRaid(World& world, const Player& self, const Player& other) {
  return !isInhabitant(other) && other.x >= 0 && !isProtected(other) &&
         other.raided + kBetweenRaids <= world.now() && !areAllies(world, self.id, other.id);
}

void raid(GameServer& game, Player& self) {
  World& world = game.world();
  std::set<int> foes = self.wars.challengers;
  for (const auto& [id, declared] : self.wars.declared) foes.insert(id);
  for (const int id : foes) {
    Player* other = world.player(id);
    if (!self.marches.out.empty() || !other || !isAtWar(world, self, *other) || !mayRaid(world, self, *other))
      continue;
    TroopList troops;
    const bool avenges = self.opponent.felledBy.contains(id);
    for (const auto& [soldier, count] : avenges ? army(self) : match(self, *other))
      troops.emplace_back(u16(soldier), count);
    act(game, self, 0x100e, 13, u8(avenges ? BattleDestroy : BattlePlunder), id, troops, 0);
    if (!self.marches.out.empty()) other->raided = world.now();
  }
}

/// On the nearest player that he can match.
void declareWar(GameServer& game, Player& self) {
  World& world = game.world();
  if (self.opponent.nextWar > world.now()) return;
  const Player* nearest = nullptr;
  int least = kFarthest * kFarthest + 1;
  for (const auto& [id, other] : world.players) {
    const int x = other.x - self.x, y = other.y - self.y, distance = x * x + y * y;
    if (distance >= least || !mayRaid(world, self, other) || match(self, other).empty()) continue;
    nearest = &other;
    least = distance;
  }
  self.opponent.nextWar = world.now() + (nearest ? kBetweenWars : kDay / 4);
  if (nearest) act(game, self, 0x100e, 11, nearest->id);
}

/// Asks his alliance for help against who has declared war on him, and helps who has asked since his last
/// turn.
void standTogether(GameServer& game, Player& self) {
  World& world = game.world();
  const int alliance = allianceOf(world, self.id);
  if (alliance == 0) return;
  const ById<time_t>& requests = world.alliances[alliance].helpRequests;
  if (!self.wars.challengers.empty() && requests.get(self.id) + kDay <= world.now())
    act(game, self, 0x100c, 145, self.id, alliance);
  for (const auto& [host, asked] : requests) {
    if (host == self.id || asked < world.now() - kTurn) continue;
    const ArmyRules::ByClass counts = ArmyRules::byClass(part(army(self), 0.25));
    List<u8, std::tuple<i32, u8, i32, i32, i32>> soldiers;
    for (const int count : counts) soldiers.emplace_back(count, u8(0), 0, 0, 0);
    act(game, self, 0x100e, 26, alliance, host, soldiers, 0);
  }
}

void takeTurn(GameServer& game, Player& self) {
  self.opponent.turn = game.world().now() + kTurn;
  tendCity(game, self);
  raid(game, self);
  declareWar(game, self);
  standTogether(game, self);
}

time_t whenNextTurn(const Player& player) {
  return player.opponent.isOne() ? player.opponent.turn : kNever;
}

}  // namespace

void rememberFall(Player& attacker, Player& defender) {
  attacker.opponent.felledBy.erase(defender.id);
  if (defender.opponent.isOne()) defender.opponent.felledBy.insert(attacker.id);
}

const Feature kOpponents = {
    .dues = {{whenNextTurn, takeTurn}},
};

}  // namespace server
