#include "server/Friends.h"

#include <algorithm>

#include "server/Feature.h"
#include "server/Inhabitants.h"
#include "server/Mail.h"

namespace server {

namespace {

constexpr size_t kMostFriends = 100;

enum : u8 { IsUnknown = 3, IsSelf = 4, HasNoRoom = 5, IsFriend = 7, WasAsked = 8, HasFailed = 10 };

using IDs = List<u16, i32>;

IDs page(const std::set<int>& players, int64_t start, int64_t count) {
  IDs ids;
  for (const int id : players)
    if (start-- <= 0 && count-- > 0) ids.push_back(id);
  return ids;
}

/// The other player hears of it by his new list.
void tellList(GameServer& game, const Player& player) {
  game.push(player.id, 0x1006, 2, u8(1), page(player.friends.players, 0, kMostFriends));
}

bool hasRoomForFriend(const Player& player) {
  return player.friends.players.size() < kMostFriends;
}

void befriend(Player& player, Player& other) {
  player.friends.players.insert(other.id);
  other.friends.players.insert(player.id);
}

void list(const Call& call, Own, i32 start, i32 count) {
  call.answer(u8(1), page(call.player().friends.players, start, std::min<i32>(count, kMostFriends)));
}

void ask(const Call& call, Own, i32 id) {
  Player& player = call.player();
  Player* other = call.world.player(id);
  if (!other || other->name.empty()) return call.refuse(IsUnknown);
  if (other == &player) return call.refuse(IsSelf);
  if (player.friends.players.contains(id)) return call.refuse(IsFriend);
  if (!hasRoomForFriend(player) || !hasRoomForFriend(*other)) return call.refuse(HasNoRoom);
  if (isInhabitant(*other)) {  // he accepts at once
    befriend(player, *other);
    call.answer(u8(1));
    return tellList(call.game, player);
  }
  const bool isNew = other->friends.askers.insert(player.id).second;
  const auto asks = [&player](const Mail& mail) {
    return mail.type == MessageType::FriendRequest && mail.sender == player.id;
  };
  // Who has deleted the request can be asked again.
  if (!isNew && std::ranges::any_of(other->mails, asks)) return call.refuse(WasAsked);
  const std::string asker = std::to_string(player.id);
  fileMail(call.game, *other,
           {.type = MessageType::FriendRequest, .sender = player.id, .title = asker, .text = asker});
  call.answer(u8(1));
}

void decide(const Call& call, Own, i32 id, u8 accepts) {
  Player& player = call.player();
  Player* asker = call.world.player(id);
  if (player.friends.players.contains(id)) return call.answer(u8(1), id, accepts);  // they asked each other
  if (accepts && (!asker || !player.friends.askers.contains(id))) return call.refuse(HasFailed);
  if (accepts && (!hasRoomForFriend(player) || !hasRoomForFriend(*asker))) return call.refuse(HasNoRoom);
  player.friends.askers.erase(id);
  if (accepts) {
    asker->friends.askers.erase(player.id);
    befriend(player, *asker);
    tellList(call.game, *asker);
  }
  call.answer(u8(1), id, accepts);
}

void removeFriend(const Call& call, Own, i32 id) {
  if (call.player().friends.players.erase(id) == 0) return call.refuse(HasFailed);
  call.answer(u8(1), id);
  Player* other = call.world.player(id);
  if (!other) return;
  other->friends.players.erase(call.session.player);
  tellList(call.game, *other);
}

/// The nearest whom he may still ask.
IDs neighbours(const World& world, const Player& player, int count) {
  std::vector<std::pair<int, int>> byDistance;
  for (const auto& [id, other] : world.players) {
    const int x = other.x - player.x, y = other.y - player.y;
    if (id != player.id && other.x >= 0 && !player.friends.players.contains(id))
      byDistance.emplace_back(x * x + y * y, id);
  }
  const auto end =
      byDistance.begin() + std::clamp<ptrdiff_t>(count, 0, std::min<ptrdiff_t>(100, ssize(byDistance)));
  std::partial_sort(byDistance.begin(), end, byDistance.end());
  IDs ids;
  for (auto neighbour = byDistance.begin(); neighbour != end; ++neighbour) ids.push_back(neighbour->second);
  return ids;
}

void listNeighbours(const Call& call, Own, i32 count) {
  call.answer(u8(1), neighbours(call.world, call.player(), count));
}

}  // namespace

void welcome(GameServer& game, const Player& newcomer) {
  for (const int id : neighbours(game.world(), newcomer, 100)) {
    const Player& neighbour = *game.world().player(id);
    if (isInhabitant(neighbour)) return act(game, neighbour, 0x1006, 3, id, newcomer.id);
  }
}

const Feature kFriends = {
    .commands =
        {
            {0x1006, 1, with(list)},
            {0x1006, 3, with(ask)},
            {0x1006, 7, with(removeFriend)},
            {0x1006, 11, with(listNeighbours)},
            {0x1006, 15, with(decide)},
        },
};

}  // namespace server
