#include "server/Marches.h"

#include <algorithm>

#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"
#include "GameClass/Rules/BattleInfo.h"
#include "GameClass/Rules/MailRules.h"
#include "GameClass/Rules/MarchRules.h"
#include "GameClass/Rules/VipBonus.h"
#include "server/Battles.h"
#include "server/Feature.h"
#include "server/Ledger.h"
#include "server/Mail.h"
#include "server/Support.h"

namespace server {

namespace {

/// How long the army needs, or 0 when it can't go there.
int secondsTo(const Call& call, int type, int target, const ArmyRules::Troops& troops) {
  Player& player = call.player();
  int seconds = 0;
  if (const ArmyDataClass* monster = localData<LocalMilitaryData>()->GetArmyDataFromID(target)) {
    if (type != BattleMonster) return 0;
    seconds = MarchRules::withVip(monster->GetArmyTime(), vipBonus(player, call.world.now(), VIP_March));
  } else {
    Player* other = call.world.player(target);
    const bool attack = type == BattlePlunder || type == BattleDestroy;
    if (!attack || !other || !isAtWar(call.world, player, *other) || player.x < 0) return 0;
    seconds = MarchRules::seconds(player.lord, {float(player.x), float(player.y)},
                                  {float(other->x), float(other->y)});
  }
  seconds = MarchRules::withStamina(player.lord, seconds);
  return std::max(MarchRules::withSoldiers(player.research, troops, seconds), 1);
}

void march(const Call& call, u8 type, i32 target, TroopList list, i32 /* the server's own seconds count */) {
  ArmyRules::Troops troops;
  if (!mayMarch(call.player(), list, troops)) return call.refuse(u8(1));
  const int seconds = secondsTo(call, type, target, troops);
  const March* march =
      seconds ? setOut(call, {.type = type, .target = target, .seconds = seconds}, troops) : nullptr;
  if (!march) return call.refuse(u8(1));
  call.answer(u8(1), target, type, timeText(march->begin), seconds);
  if (Player* attacked = call.world.player(target)) {
    const std::string attacker = std::to_string(call.session.player);
    fileMail(call.game, *attacked, {.type = MessageType::MarchBegun, .title = attacker, .text = attacker});
  }
}

void listMarches(const Call& call) {
  List<i16, std::tuple<i32, u8, u8, std::string, i32, i32>> marches;
  for (const March& march : call.player().marches.out)
    marches.emplace_back(march.target, u8(march.type), u8(march.state), timeText(march.begin), march.seconds,
                         march.distance);
  call.answer(marches);
}

void recall(const Call& call, std::string begin, i32 target) {
  for (March& march : call.player().marches.out) {
    if (march.target != target || timeText(march.begin) != begin || march.state != BattleGoing ||
        march.type == BattleSupport)
      continue;
    turnBack(march, call.world.now());
    return call.answer(u8(1), begin, target);
  }
  call.refuse();
}

/// Since the army has left, a player may be gone, or at war with its owner no more.
bool mayFight(World& world, Player& player, int target) {
  if (localData<LocalMilitaryData>()->GetArmyDataFromID(target)) return true;
  Player* other = world.player(target);
  return other && isAtWar(world, player, *other);
}

/// The army goes home without a fight, and its owner hears why.
void giveUp(GameServer& game, Player& player, March& march, time_t now) {
  turnBack(march, now);
  game.push(player.id, 0x100e, 22, u8(1), timeText(march.begin), march.target);  // as if called back
  fileMail(game, player, {.type = MessageType::TurnedBack, .text = std::to_string(march.target)});
}

time_t whenNextArrives(const Player& player) {
  time_t next = kNever;
  for (const March& march : player.marches.out) next = std::min(next, march.end());
  return next;
}

void arrive(GameServer& game, Player& player) {
  const time_t now = game.world().now();
  std::vector<March> still;
  for (March march : std::exchange(player.marches.out, {})) {
    if (march.end() > now) {
      still.push_back(march);
    } else if (march.state == BattleReturning) {
      comeHome(game, player, march);
    } else if (march.type == BattleSupport) {
      goOn(game, player, march);
      still.push_back(march);
    } else if (!mayFight(game.world(), player, march.target)) {
      giveUp(game, player, march, march.end());
      still.push_back(march);
    } else if (fight(game, player, march)) {
      march.begin = march.end();
      march.state = BattleReturning;
      still.push_back(march);
    }
  }
  player.marches.out = still;
}

}  // namespace

bool mayMarch(const Player& player, const TroopList& list, ArmyRules::Troops& troops) {
  return readTroops(list, troops) && ArmyRules::count(troops) > 0 &&
         ArmyRules::weight(troops) <= player.lord.get(Property::Command) &&
         player.marches.out.size() < player.lord.get(Property::Marches) &&
         std::ranges::all_of(troops, [&player](const auto& soldiers) {
           return soldiers.second <= player.troops.get(soldiers.first).home;
         });
}

const March* setOut(const Call& call, March march, const ArmyRules::Troops& troops) {
  Player& player = call.player();
  if (!pay(player, Property::ActionPoints)) return nullptr;
  march.begin = call.world.now();
  march.troops.insert(troops.begin(), troops.end());
  moveTroops(player, troops, -1);
  player.marches.out.push_back(march);
  return &player.marches.out.back();
}

void turnBack(March& march, time_t now) {
  if (march.state == BattleGoing) {
    march.seconds = int(2 * (now - march.begin));
  } else {
    march.begin = now;
    march.seconds = march.distance;
  }
  march.state = BattleReturning;
}

void endAttacks(GameServer& game, Player& player, int target) {
  for (March& march : player.marches.out)
    if (march.target == target && march.type != BattleSupport && march.state == BattleGoing)
      giveUp(game, player, march, game.world().now());
}

void comeHome(GameServer& game, Player& player, const March& march) {
  moveTroops(player, march.troops, 1);
  const ArmyRules::ByClass left = ArmyRules::byClass(march.troops);
  game.push(player.id, 0x100e, 25, march.target, timeText(march.begin), left[0], left[1], left[2], left[3],
            left[4], left[5]);
}

const Feature kMarches = {
    .commands = {{0x100e, 13, with(march)}, {0x100e, 16, with(listMarches)}, {0x100e, 21, with(recall)}},
    .dues = {{whenNextArrives, arrive}},
};

}  // namespace server
