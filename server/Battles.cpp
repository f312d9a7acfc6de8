#include "server/Battles.h"

#include <algorithm>
#include <cmath>

#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"
#include "GameClass/Rules/BattleInfo.h"
#include "GameClass/Rules/BattleReport.h"
#include "GameClass/Rules/BattleRules.h"
#include "GameClass/Rules/CityRules.h"
#include "GameClass/Rules/ItemIds.h"
#include "GameClass/Rules/Values.h"
#include "server/Feature.h"
#include "server/GameServer.h"
#include "server/Ledger.h"
#include "server/Mail.h"
#include "server/Support.h"
#include "server/WorldMap.h"

namespace server {

namespace {

CBattleResult sideOf(int id, const ArmyRules::Troops& troops, bool won, double loss) {
  CBattleResult side;
  side.playerID = id;
  side.won = won;
  side.counts = ArmyRules::byClass(troops);
  for (size_t i = 0; i < side.counts.size(); ++i)
    side.losses[i] = won ? int(side.counts[i] * loss) : side.counts[i];
  return side;
}

/// By push and by mail; `won` as the type of the mail codes it.
void tell(GameServer& game, Player& player, const BattleReport& report, int type, int opponent, int won) {
  game.push(player.id, 0x100e, 20, report);
  const std::string fields = std::to_string(opponent) + "," + std::to_string(won);
  fileMail(game, player, {.type = type, .title = fields, .text = writeBattleReport(report) + "," + fields});
}

void loseSoldiers(March& march, const CBattleResult& side) {
  for (auto& [soldier, count] : march.troops) count -= side.losses[soldier - Property::FirstSoldier];
}

/// The march keeps the survivors; what it has taken comes home with the report.
void bringHome(Player& attacker, March& march, const CBattleResult& own) {
  loseSoldiers(march, own);
  give(attacker, Property::Magicka, own.magicka);
  give(attacker, Property::Gold, own.gold);
  give(attacker, Property::Experience, own.experience);
  for (const PrizeGoodStruct& prize : own.prizes) give(attacker, prize.id, prize.count);
}

bool fightMonster(GameServer& game, Player& player, March& march, const ArmyDataClass& monster) {
  BattleRules::Side army;
  BattleRules::addArmy(army, armyOwner(player), march.troops);
  const BattleRules::Outcome outcome = BattleRules::fight(army, BattleRules::monsters(monster));
  BattleReport report;
  report.target = march.target;
  report.begin = timeText(march.begin);
  CBattleResult& own = report.attacker =
      sideOf(player.id, march.troops, outcome.attackerWon, outcome.winnersLoss);
  report.defender.playerID = march.target;
  report.defender.won = !own.won;
  if (own.won && BattleRules::isWorthy(monster, int(player.lord.get(Property::LordLevel)))) {
    own.magicka = monster.GetArmyMagicka();
    own.gold = monster.GetArmyMoney();
    own.experience = monster.GetArmyExp();
    const int day = int(game.world().now() / kDay);
    const int piece = BattleRules::drop(monster, day);
    if (piece && player.marches.drops.get(march.target) != day) {
      own.prizes.push_back({PrizeKind::Equipment, piece, 1});
      player.marches.drops[march.target] = day;
    }
  }
  if (own.won) bringHome(player, march, own);
  tell(game, player, report, MessageType::OwnAttack, march.target, !own.won);
  return own.won;
}

bool fightCity(GameServer& game, Player& attacker, Player& defender, March& march) {
  ArmyRules::Troops garrison;
  for (const auto& [soldier, troops] : defender.troops) garrison[soldier] = troops.wall;
  BattleRules::Side army, city;
  BattleRules::addArmy(army, armyOwner(attacker), march.troops);
  BattleRules::addArmy(city, armyOwner(defender), garrison);
  const std::vector<Guest> guests = guestsOf(game.world(), defender);
  for (const auto& [owner, army] : guests) BattleRules::addArmy(city, armyOwner(*owner), army->troops);
  double& wall = defender.city[Property::WallEndurance];
  BattleRules::addDefences(city, defender.city);
  const BattleRules::Outcome outcome = BattleRules::fight(army, city);

  BattleReport report;
  report.target = march.target;
  report.begin = timeText(march.begin);
  CBattleResult& own = report.attacker =
      sideOf(attacker.id, march.troops, outcome.attackerWon, outcome.winnersLoss);
  CBattleResult& other = report.defender = sideOf(defender.id, garrison, !own.won, outcome.winnersLoss);
  for (size_t i = 0; i < other.defencesLost.size(); ++i)
    other.defencesLost[i] =
        int(defender.city.get(Property::Traps + int(i)) * (own.won ? 1 : outcome.winnersLoss));
  for (const auto& [owner, army] : guests)
    report.allies.push_back(sideOf(owner->id, army->troops, !own.won, outcome.winnersLoss));
  const BattleRules::Booty booty = BattleRules::booty(outcome, march.type == BattleDestroy,
                                                      ArmyRules::weight(march.troops), defender.city);
  other.wallBefore = int(wall);
  other.wallAfter = booty.wall;
  other.gloryLost = booty.glory;
  own.magicka = other.magicka = booty.magicka;
  own.gold = other.gold = booty.gold;
  if (own.won) own.experience = 20 * int(defender.lord.get(Property::LordLevel));

  for (auto& [soldier, troops] : defender.troops) {
    const int lost = other.losses[soldier - Property::FirstSoldier];
    troops.home -= lost;
    troops.wall -= lost;
  }
  for (size_t i = 0; i < other.defencesLost.size(); ++i) {
    addTo(defender.city, Property::Traps + int(i), -other.defencesLost[i]);
    addTo(defender.city, Property::WallDefences, -other.defencesLost[i]);
  }
  addTo(defender.city, Property::DamagedGlory, other.gloryLost);
  addTo(defender.city, Property::Magicka, -other.magicka);
  addTo(defender.city, Property::Gold, -other.gold);
  wall = other.wallAfter;
  rememberAttack(game.world(), attacker, defender);
  ++attacker.battles.attacks;
  ++defender.battles.defences;
  ++(own.won ? attacker : defender).battles.won;
  ++(own.won ? defender : attacker).battles.lost;
  if (own.won) bringHome(attacker, march, own);

  tell(game, attacker, report, MessageType::OwnAttack, defender.id, !own.won);
  tell(game, defender, report, MessageType::Attacked, attacker.id, other.won);
  for (size_t i = 0; i < guests.size(); ++i) {
    loseSoldiers(*guests[i].march, report.allies[i]);
    hasDefended(game, defender, guests[i], other.won);
  }
  if (own.won && march.type == BattleDestroy && other.wallAfter == 0) {
    exile(defender);
    rememberFall(attacker, defender);
    const std::string id = std::to_string(attacker.id);
    fileMail(game, defender,
             {.type = MessageType::Exiled,
              .title = id,
              .text = id + ",您的臣民和财物已随您撤离。,请为城堡另选一处安身之地。"});
    game.push(defender.id, 0x100e, 49);
  }
  return own.won;
}

}  // namespace

bool fight(GameServer& game, Player& attacker, March& march) {
  if (const ArmyDataClass* monster = localData<LocalMilitaryData>()->GetArmyDataFromID(march.target))
    return fightMonster(game, attacker, march, *monster);
  return fightCity(game, attacker, *game.world().player(march.target), march);
}

}  // namespace server
