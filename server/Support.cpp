#include "server/Support.h"

#include <algorithm>

#include "GameClass/DefineModule/Property.h"
#include "GameClass/Rules/BattleInfo.h"
#include "GameClass/Rules/MarchRules.h"
#include "GameClass/Rules/VipBonus.h"
#include "server/Feature.h"
#include "server/Mail.h"

namespace server {

namespace {

/// The owner's army that goes to the host or is there; null when there is none.
March* findGuest(Player* owner, int host) {
  if (!owner) return nullptr;
  const auto march = std::ranges::find_if(owner->marches.out, [host](const March& march) {
    return march.type == BattleSupport && march.target == host && march.state != BattleReturning;
  });
  return march == owner->marches.out.end() ? nullptr : &*march;
}

bool isWelcome(const World& world, const Player& owner, const Player& host) {
  return areAllies(world, owner.id, host.id) && !isProtected(host);
}

size_t helpLimit(const World& world, const Player& host) {
  const auto alliance = world.alliances.find(host.membership.alliance);
  return alliance == world.alliances.end() ? 0 : size_t(std::max(levelOf(alliance->second).helpLimit, 0));
}

void leave(World& world, int owner, int host) {
  if (Player* player = world.player(host)) player->marches.guests.erase(owner);
}

int secondsTo(const Call& call, const Player& host, const ArmyRules::Troops& troops) {
  Player& owner = call.player();
  int seconds =
      MarchRules::seconds(owner.lord, {float(owner.x), float(owner.y)}, {float(host.x), float(host.y)});
  // The distance to an ally is shown with the lord's bonus, which then counts for the march too.
  seconds = MarchRules::withVip(MarchRules::withStamina(owner.lord, seconds),
                                vipBonus(owner, call.world.now(), VIP_March));
  seconds = MarchRules::withStamina(owner.lord, seconds);
  return std::max(MarchRules::withSoldiers(owner.research, troops, seconds), 1);
}

using Soldiers = std::tuple<i32, u8>;  // count and level

List<u8, Soldiers> describe(const Player& owner, const March& march) {
  List<u8, Soldiers> soldiers;
  const ArmyRules::ByClass counts = ArmyRules::byClass(march.troops);
  for (size_t i = 0; i < counts.size(); ++i)
    soldiers.emplace_back(counts[i], u8(owner.research.get(Property::FirstSoldier + int(i))));
  return soldiers;
}

/// The server's own records tell the alliance, the soldiers' values and the time.
void support(const Call& call, i32 /* alliance */, i32 ally,
             List<u8, std::tuple<i32, u8, i32, i32, i32>> sent, i32 /* seconds */) {
  Player& owner = call.player();
  Player* host = call.world.player(ally);
  TroopList list;
  for (const auto& soldiers : sent)
    list.emplace_back(u16(Property::FirstSoldier + list.size()), std::get<0>(soldiers));
  const bool sentBefore = std::ranges::any_of(owner.marches.out, [ally](const March& march) {
    return march.type == BattleSupport && march.target == ally;
  });
  ArmyRules::Troops troops;
  if (!host || host == &owner || sentBefore || owner.x < 0 || isProtected(owner) ||
      !isWelcome(call.world, owner, *host) || host->marches.guests.size() >= helpLimit(call.world, *host) ||
      !mayMarch(owner, list, troops))
    return call.refuse(u8(1));
  const int seconds = secondsTo(call, *host, troops);
  const March* march =
      setOut(call, {.type = BattleSupport, .target = ally, .seconds = seconds, .distance = seconds}, troops);
  if (!march) return call.refuse(u8(1));
  host->marches.guests.insert(owner.id);
  call.answer(u8(1), ally, seconds, timeText(march->begin));
  call.game.push(ally, 0x100e, 41, owner.id, timeText(march->begin), seconds, describe(owner, *march));
}

void callBack(const Call& call, i32 /* alliance */, i32 ally) {
  March* march = findGuest(&call.player(), ally);
  if (!march) return call.refuse(ally);
  turnBack(*march, call.world.now());
  leave(call.world, call.session.player, ally);
  call.answer(u8(1), ally);
  call.game.push(ally, 0x100e, 37, call.session.player);
}

void sendHome(const Call& call, i32 /* alliance */, i32 id) {
  Player& host = call.player();
  March* march = findGuest(call.world.player(id), host.id);
  if (!march || march->state != BattleStationed) return call.refuse();
  turnBack(*march, call.world.now());
  host.marches.guests.erase(id);
  call.answer(id);
  call.game.push(id, 0x100e, 38, host.id, timeText(march->begin));
}

void listGuests(const Call& call) {
  List<u8, std::tuple<i32, u8, std::string, i32, List<u8, Soldiers>>> armies;
  const int host = call.session.player;
  for (const int id : std::set<int>(call.player().marches.guests)) {
    Player* owner = call.world.player(id);
    if (const March* march = findGuest(owner, host))
      armies.emplace_back(id, u8(march->state), timeText(march->begin), march->seconds,
                          describe(*owner, *march));
  }
  call.answer(armies);
}

}  // namespace

bool hasSupport(const Player& player) {
  return !player.marches.guests.empty() || std::ranges::any_of(player.marches.out, [](const March& march) {
    return march.type == BattleSupport && march.state != BattleReturning;
  });
}

void endSupport(GameServer& game, Player& player) {
  World& world = game.world();
  const time_t now = world.now();
  for (March& march : player.marches.out) {
    if (march.type != BattleSupport || march.state == BattleReturning) continue;
    turnBack(march, now);
    leave(world, player.id, march.target);
    game.push(march.target, 0x100e, 37, player.id);
  }
  for (const int id : std::exchange(player.marches.guests, {})) {
    March* march = findGuest(world.player(id), player.id);
    if (!march) continue;
    turnBack(*march, now);
    game.push(id, 0x100e, 38, player.id, timeText(march->end() - march->distance));
  }
  game.push(player.id, 0x100e, 39);
}

std::vector<Guest> guestsOf(World& world, const Player& host) {
  std::vector<Guest> guests;
  for (const int id : host.marches.guests) {
    Player* owner = world.player(id);
    March* march = findGuest(owner, host.id);
    if (march && march->state == BattleStationed) guests.push_back({owner, march});
  }
  return guests;
}

void goOn(GameServer& game, Player& owner, March& march) {
  const Player* host = game.world().player(march.target);
  const time_t end = march.end();
  const bool arrives = march.state == BattleGoing;
  if (arrives && host && isWelcome(game.world(), owner, *host)) {
    march.state = BattleStationed;
    march.begin = end;
    march.seconds = BattleInfo::kStationed;
    return game.push(owner.id, 0x100e, 40, march.target, timeText(end));
  }
  march.state = BattleReturning;
  march.begin = end;
  march.seconds = march.distance;
  leave(game.world(), owner.id, march.target);
  game.push(owner.id, 0x100e, 38, march.target, timeText(end));
  if (arrives) game.push(march.target, 0x100e, 37, owner.id);
}

void hasDefended(GameServer& game, const Player& host, Guest guest, bool won) {
  auto& [owner, march] = guest;
  const ArmyRules::ByClass left = ArmyRules::byClass(march->troops);
  const bool any = ArmyRules::count(march->troops) > 0;
  const std::string title = std::to_string(host.id) + (won ? ",1" : ",0");
  std::string text = title + (any ? ",1" : ",0");
  for (size_t i = 0; i < left.size(); ++i)
    text += "," + std::to_string(owner->research.get(Property::FirstSoldier + int(i)));
  for (const int count : left) text += "," + std::to_string(count);
  fileMail(game, *owner, {.type = MessageType::Helped, .title = title, .text = text});
  if (any) return;
  comeHome(game, *owner, *march);  // the game forgets the march with that
  leave(game.world(), owner->id, host.id);
  game.push(host.id, 0x100e, 37, owner->id);
  std::erase_if(owner->marches.out, [march](const March& other) { return &other == march; });
}

const Feature kSupport = {
    .commands =
        {
            {0x100e, 26, with(support)},
            {0x100e, 28, with(callBack)},
            {0x100e, 30, with(sendHome)},
            {0x100e, 35, with(listGuests)},
        },
};

}  // namespace server
