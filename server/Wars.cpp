#include "server/Wars.h"

#include <algorithm>

#include "GameClass/DefineModule/Property.h"
#include "server/Alliances.h"
#include "server/Feature.h"
#include "server/Mail.h"

namespace server {

namespace {

constexpr int kDeclaration = 180, kWar = 48 * 3600;
constexpr size_t kMostBookmarks = 50;

enum { Enemies = 0, Bookmarks = 1, Declared = 2, AtWar = 3 };

using Begun = std::tuple<i32, std::string>;

bool isOver(time_t declared, time_t now) {
  return declared + kDeclaration + kWar <= now;
}

/// Forgets the wars that are over.
Wars& warsOf(World& world, Player& player) {
  const time_t now = world.now();
  std::erase_if(player.wars.declared, [now](const auto& war) { return isOver(war.second, now); });
  std::erase_if(player.wars.challengers, [&](int id) {
    const auto challenger = world.players.find(id);
    return challenger == world.players.end() || isOver(challenger->second.wars.declared.get(player.id), now);
  });
  return player.wars;
}

template <class Count>
List<Count, Begun> declaredWars(const Call& call, bool begun) {
  List<Count, Begun> wars;
  for (const auto& [id, declared] : warsOf(call.world, call.player()).declared) {
    const time_t begin = declared + kDeclaration;
    if (begun == (begin <= call.world.now())) wars.emplace_back(id, timeText(begun ? begin : declared));
  }
  return wars;
}

void list(const Call& call, u8 kind) {
  const Wars& wars = call.player().wars;
  if (kind == Enemies) {
    List<i32, std::tuple<i32, i32>> enemies;
    for (const auto& [id, attacks] : wars.enemies) enemies.emplace_back(id, attacks);
    call.answer(kind, enemies);
  } else if (kind == Bookmarks) {
    List<i32, i32> players;
    players.assign(wars.bookmarks.begin(), wars.bookmarks.end());
    call.answer(kind, players);
  } else {
    call.answer(kind, declaredWars<i32>(call, kind == AtWar));
  }
}

void removeRelation(const Call& call, u8 kind, i32 id) {
  Wars& wars = call.player().wars;
  const bool known =
      kind == Enemies ? wars.enemies.erase(id) > 0 : kind == Bookmarks && std::erase(wars.bookmarks, id) > 0;
  known ? call.answer(u8(1), kind, id) : call.refuse();
}

/// The game may not know the player's bookmarks yet: one that is there already is no failure.
void bookmark(const Call& call, i32 id) {
  std::vector<int>& bookmarks = call.player().wars.bookmarks;
  if (std::ranges::count(bookmarks, id) == 0) {
    if (bookmarks.size() >= kMostBookmarks) return call.refuse(u8(1));
    if (!call.world.player(id)) return call.refuse(u8(2));
    bookmarks.push_back(id);
  }
  call.answer(u8(1), id);
}

void declareWar(const Call& call, i32 id) {
  Player& player = call.player();
  Player* other = call.world.player(id);
  if (!other || other == &player || isProtected(player) || isProtected(*other) ||
      areAllies(call.world, player.id, other->id) || warsOf(call.world, player).declared.count(id))
    return call.refuse();
  player.wars.declared[id] = call.world.now();
  other->wars.challengers.insert(player.id);
  const std::string attacker = std::to_string(player.id);
  fileMail(call.game, *other, {.type = MessageType::WarDeclared, .title = attacker, .text = attacker});
  call.answer(u8(1), id);
}

/// Of the wars' lists as many as the kind asks for.
void listRelations(const Call& call, u8 kind) {
  List<i16, i32> challengers;
  const std::set<int>& known = warsOf(call.world, call.player()).challengers;
  challengers.assign(known.begin(), known.end());
  const auto declared = declaredWars<i16>(call, false), begun = declaredWars<i16>(call, true);
  if (kind == 0) return call.answer(kind, declared, begun);
  if (kind == 1) return call.answer(kind, begun, challengers);
  call.answer(kind, declared, begun, challengers);
}

}  // namespace

bool isProtected(const Player& player) {
  return player.city.get(Property::CityState) != 0;
}

bool isAtWar(World& world, Player& player, Player& other) {
  if (isProtected(player) || isProtected(other) || areAllies(world, player.id, other.id)) return false;
  const Wars& wars = warsOf(world, player);
  const auto war = wars.declared.find(other.id);
  return wars.challengers.count(other.id) ||
         (war != wars.declared.end() && war->second + kDeclaration <= world.now());
}

int warSecondsLeft(World& world, Player& player) {
  const time_t now = world.now();
  time_t end = now;
  const auto add = [&](time_t declared) {
    if (declared + kDeclaration <= now) end = std::max(end, declared + kDeclaration + kWar);
  };
  for (const auto& [id, declared] : warsOf(world, player).declared) add(declared);
  for (const int id : player.wars.challengers) add(world.players.at(id).wars.declared.get(player.id));
  return int(end - now);
}

void rememberAttack(World& world, const Player& attacker, Player& defender) {
  ++defender.wars.enemies[attacker.id];
  const auto war = defender.wars.declared.find(attacker.id);
  if (war != defender.wars.declared.end()) war->second = std::min(war->second, world.now() - kDeclaration);
}

void callOffWars(GameServer& game, Player& player) {
  std::set<int> others = std::exchange(warsOf(game.world(), player).challengers, {});
  for (const auto& [id, declared] : std::exchange(player.wars.declared, {})) others.insert(id);
  for (const int id : others) {
    Player& other = *game.world().player(id);
    other.wars.declared.erase(player.id);
    other.wars.challengers.erase(player.id);
    game.push(id, 0x100e, 48, player.id);
    endAttacks(game, player, id);
    endAttacks(game, other, player.id);
  }
}

const Feature kWars = {
    .commands =
        {
            {0x100e, 5, with(list)},
            {0x100e, 7, with(removeRelation)},
            {0x100e, 9, with(bookmark)},
            {0x100e, 11, with(declareWar)},
            {0x100e, 42, with(listRelations)},
        },
};

}  // namespace server
