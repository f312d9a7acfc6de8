#include "server/AllianceOperations.h"

#include <sodium.h>

#include <algorithm>

#include "GameClass/LocalDataModule/AllianceData/AllianceDraw.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "server/Feature.h"
#include "server/Ledger.h"
#include "server/Recruiting.h"
#include "server/Support.h"

namespace server {

namespace {

using namespace AllianceRules;

constexpr int kDone = 0;

/// Null when there is none.
Alliance* find(const Call& call, int id) {
  const auto found = call.world.alliances.find(id);
  return found == call.world.alliances.end() ? nullptr : &found->second;
}

int lordLevel(const Player& player) {
  return int(player.lord.get(Property::LordLevel));
}

/// He belongs to it now, and to nobody else's lists.
void join(Alliance& alliance, int player) {
  std::erase(alliance.applicants, player);
  std::erase(alliance.invited, player);
  alliance.members.push_back(player);
}

void remove(Alliance& alliance, int player) {
  std::erase(alliance.managers, player);
  std::erase(alliance.members, player);
  alliance.points.erase(player);
  alliance.helpRequests.erase(player);
}

// An operation on the player's own alliance tells its refusal, or `kDone`.

// On somebody in it or about to be

int handOver(const Call& call, Alliance& alliance, int other) {
  if (call.session.player != alliance.president || !mayOperate(President, alliance.positionOf(other)))
    return NotAllowed;
  std::erase(alliance.managers, other);
  std::erase(alliance.members, other);
  alliance.members.push_back(std::exchange(alliance.president, other));
  call.game.push(other, 0x100c, 51, u32(other), u32(call.player().membership.alliance));
  return kDone;
}

int appoint(const Call& call, Alliance& alliance, int other) {
  if (call.session.player != alliance.president || alliance.positionOf(other) != Member ||
      alliance.managers.size() >= kMostManagers)
    return NotAllowed;
  std::erase(alliance.members, other);
  alliance.managers.push_back(other);
  call.game.push(other, 0x100c, 49, u32(other), u32(call.player().membership.alliance));
  return kDone;
}

int demote(const Call& call, Alliance& alliance, int other) {
  if (call.session.player != alliance.president || alliance.positionOf(other) != Manager) return NotAllowed;
  std::erase(alliance.managers, other);
  alliance.members.push_back(other);
  call.game.push(other, 0x100c, 50, u32(other), u32(call.player().membership.alliance));
  return kDone;
}

int approve(const Call& call, Alliance& alliance, int other) {
  if (!mayRecruit(alliance.positionOf(call.session.player)) ||
      !std::ranges::count(alliance.applicants, other))
    return NotAllowed;
  if (alliance.isFull()) return IsFull;
  join(alliance, other);
  call.game.push(other, 0x100c, 48, u32(other), u32(call.player().membership.alliance));
  return kDone;
}

/// He hears that he may apply elsewhere, as if he had asked.
void tellRejected(const Call& call, int player) {
  call.game.push(player, 0x100c, 18, u8(1), u32(player), u32(0));
}

int reject(const Call& call, Alliance& alliance, int other) {
  if (!mayRecruit(alliance.positionOf(call.session.player))) return NotAllowed;
  if (std::erase(alliance.applicants, other) > 0) tellRejected(call, other);
  return kDone;
}

int expel(const Call& call, Alliance& alliance, int other) {
  if (!mayExpel(alliance.positionOf(call.session.player), alliance.positionOf(other))) return NotAllowed;
  remove(alliance, other);
  if (Player* expelled = call.world.player(other)) endSupport(call.game, *expelled);
  call.game.push(other, 0x100c, 52, u32(other), u32(call.player().membership.alliance));
  return kDone;
}

int invite(const Call& call, Alliance& alliance, int other) {
  const Player* player = call.world.player(other);
  if (!mayRecruit(alliance.positionOf(call.session.player)) || !player || player->name.empty())
    return NotAllowed;
  if (player->membership.alliance != 0) return HasAlliance;
  if (player->membership.appliedTo != 0) return HasApplied;
  if (player->membership.invitedBy != 0) return IsInvited;
  if (player->membership.hasLeftToday(call.world.now())) return LeftToday;
  if (alliance.isFull()) return IsFull;
  if (alliance.invited.size() >= kMostInvitations) return NotAllowed;
  alliance.invited.push_back(other);
  expectAnswer(call.world, other);
  call.game.push(other, 0x100c, 53, u32(other), u32(call.player().membership.alliance));
  return kDone;
}

int cancelInvitation(const Call& call, Alliance& alliance, int other) {
  if (!mayRecruit(alliance.positionOf(call.session.player))) return NotAllowed;
  std::erase(alliance.invited, other);
  return kDone;
}

// On the whole

int dismiss(const Call& call, Alliance& alliance) {
  if (call.session.player != alliance.president || alliance.count() > 1) return NotAllowed;
  for (const int applicant : alliance.applicants) tellRejected(call, applicant);
  call.world.alliances.erase(call.player().membership.alliance);
  return kDone;
}

int leave(const Call& call, Alliance& alliance) {
  Player& player = call.player();
  if (alliance.positionOf(player.id) != Member) return NotAllowed;
  if (hasSupport(player)) return ArmiesAway;
  remove(alliance, player.id);
  player.membership.left = call.world.now();
  return kDone;
}

int resign(const Call& call, Alliance& alliance) {
  const int player = call.session.player;
  if (alliance.positionOf(player) != Manager) return NotAllowed;
  std::erase(alliance.managers, player);
  alliance.members.push_back(player);
  return kDone;
}

int upgrade(const Call& call, Alliance& alliance, i32 /* the table tells the cost */) {
  const ALevelDataStr level = levelOf(alliance);
  if (call.session.player != alliance.president ||
      alliance.level >= localData<LocalAllianceData>()->getAInitData().highestLevel ||
      lordLevel(call.player()) < level.lordLevel || alliance.construction < level.pointsToNext)
    return NotAllowed;
  alliance.construction -= level.pointsToNext;
  ++alliance.level;
  return kDone;
}

template <std::string Alliance::*text>
int changeText(const Call& call, Alliance& alliance, std::string words) {
  if (!mayRecruit(alliance.positionOf(call.session.player)) || words.size() > kLongestText) return NotAllowed;
  alliance.*text = words;
  return kDone;
}

/// Of the level that the player has seen, which an upgrade may have raised since.
int takeWelfare(const Call& call, Alliance& alliance, i32 seen) {
  Player& player = call.player();
  const ALevelDataStr level =
      localData<LocalAllianceData>()->getALevelDataOne(std::clamp(seen, 1, alliance.level));
  Alliance::Points& points = alliance.points[player.id];
  if (hasWelfare(player, call.world.now()) || points.left < level.welfareContribution) return NotAllowed;
  points.left -= level.welfareContribution;
  player.membership.welfare = call.world.now();
  give(player, Property::Gold, level.welfareGold);
  give(player, level.welfareGoods);
  return kDone;
}

/// The player's own alliance, by the id that the game believes it to have.
Alliance* own(const Call& call, u32 id) {
  return id != 0 && call.player().membership.alliance == int(id) ? find(call, int(id)) : nullptr;
}

/// Answers with the fields, and with the reason where it is refused.
template <class... Fields>
void settle(const Call& call, int refusal, const Fields&... fields) {
  if (refusal != kDone) return call.refuse(u8(refusal), fields...);
  updateMemberships(call.world);
  call.answer(u8(1), fields...);
}

/// The same for an alliance, whose people hear then how it is now.
template <class... Fields>
void settleIn(const Call& call, u32 id, int refusal, const Fields&... fields) {
  settle(call, refusal, fields...);
  if (refusal == kDone) spreadDetails(call.game, int(id));
}

template <int (*operation)(const Call&, Alliance&, int)>
void onOther(const Call& call, Own, u32 other, u32 id) {
  Alliance* alliance = own(call, id);
  settleIn(call, id, alliance ? operation(call, *alliance, int(other)) : NotAllowed, u32(call.session.player),
           other, id);
}

template <int (*operation)(const Call&, Alliance&, int)>
void onInvited(const Call& call, u32 other, u32 id) {
  Alliance* alliance = own(call, id);
  settle(call, alliance ? operation(call, *alliance, int(other)) : NotAllowed, other, id);
}

template <auto operation, class... More>
void onOwn(const Call& call, Own, u32 id, More... more) {
  Alliance* alliance = own(call, id);
  settleIn(call, id, alliance ? operation(call, *alliance, more...) : NotAllowed, u32(call.session.player),
           id);
}

// Who has none yet

int found(const Call& call, const std::string& name, int& id) {
  Player& player = call.player();
  const AInitDataStr& cost = localData<LocalAllianceData>()->getAInitData();
  if (player.membership.hasLeftToday(call.world.now())) return LeftToday;
  if (lordLevel(player) < cost.lordLevel || !player.membership.isFree() || !isName(name) ||
      name.size() < kShortestName || name.size() > kLongestName)
    return CantFound;
  if (std::ranges::any_of(call.world.alliances, [&](const auto& entry) { return entry.second.name == name; }))
    return NameTaken;
  if (!pay(player, Property::Gold, cost.gold)) return CantFound;
  id = ++call.world.lastAlliance;
  call.world.alliances[id] = {.name = name, .president = player.id};
  return kDone;
}

void create(const Call& call, Own, std::string name) {
  int id = 0;
  const u32 player = u32(call.session.player);
  if (const int refusal = found(call, name, id)) return call.refuse(u8(refusal), player, name);
  settle(call, kDone, player, name, u32(id));
  spreadWord(call.world, id);
}

/// The only operation whose refusal names no alliance.
void dismissOwn(const Call& call, Own, u32 id) {
  Alliance* alliance = own(call, id);
  const u32 player = u32(call.session.player);
  if (!alliance || dismiss(call, *alliance) != kDone) return call.refuse(u8(NotAllowed), player);
  settle(call, kDone, player, id);
}

void apply(const Call& call, Own, u32 id) {
  const Player& player = call.player();
  Alliance* alliance = find(call, int(id));
  const int refusal = !alliance                                          ? Dissolved
                      : player.membership.hasLeftToday(call.world.now()) ? LeftToday
                      : !player.membership.isFree()                      ? NotAllowed
                                                                         : kDone;
  if (refusal == kDone) {
    alliance->applicants.push_back(player.id);
    expectAnswer(call.world, alliance->president);
  }
  settle(call, refusal, u32(player.id), id);
}

/// Succeeds too when it is gone already.
template <std::vector<int> Alliance::*list>
void withdraw(const Call& call, Own, u32 id) {
  if (Alliance* alliance = find(call, int(id))) std::erase(alliance->*list, call.session.player);
  settle(call, kDone, u32(call.session.player), id);
}

void acceptInvitation(const Call& call, Own, u32 id) {
  const int player = call.session.player;
  Alliance* alliance = find(call, int(id));
  const bool invited = alliance && std::ranges::count(alliance->invited, player) > 0;
  const int refusal = !invited ? NotAllowed : alliance->isFull() ? IsFull : kDone;
  if (refusal == kDone) join(*alliance, player);
  settleIn(call, id, refusal, u32(player), id);
}

// Giving and winning

void contribute(const Call& call, Own, u32 id, i32 gold, i32 unused) {
  Player& player = call.player();
  Alliance* alliance = own(call, id);
  const int step = std::max(localData<LocalAllianceData>()->getAInitData().goldPerContribution, 1);
  const bool done = alliance && gold >= step && pay(player, Property::Gold, gold);
  if (done) {
    Alliance::Points& points = alliance->points[player.id];
    points.left += gold / step;
    points.contributed += gold / step;
    alliance->construction += gold / step;
  }
  settle(call, done ? kDone : NotAllowed, u32(player.id), id, gold, unused);
}

/// As often as the table's chances say.
const AllianceDrawPrize& drawFrom(const std::list<AllianceDrawPrize>& prizes) {
  float all = 0;
  for (const AllianceDrawPrize& prize : prizes) all += prize.chance;
  float left = all * float(randombytes_random()) / float(UINT32_MAX);
  for (const AllianceDrawPrize& prize : prizes)
    if ((left -= prize.chance) < 0) return prize;
  return prizes.back();
}

void draw(const Call& call, u32 id, i32 level) {
  const AllianceDraw* lottery = AllianceDraw::GetIntance();
  const std::list<AllianceDrawPrize>* prizes = lottery->GetDrawPrizeList(level);
  const int cost = lottery->GetLevelConsume(level);
  Player& player = call.player();
  Alliance* alliance = own(call, id);
  if (!alliance || !prizes || cost <= 0 || alliance->points[player.id].left < cost ||
      !lottery->fits(level, player.equipment.size()))
    return call.refuse(u8(NotAllowed));
  alliance->points[player.id].left -= cost;
  const AllianceDrawPrize& won = drawFrom(*prizes);
  for (const CPrize& prize : won.prizes) give(player, prize.id, prize.count);
  call.answer(u8(1), level, i32(won.id), i32(cost));
}

}  // namespace

const Feature kAllianceOperations = {
    .commands =
        {
            {0x100c, 81, with(create)},
            {0x100c, 83, with(dismissOwn)},
            {0x100c, 85, with(onOther<handOver>)},
            {0x100c, 87, with(onOther<appoint>)},
            {0x100c, 89, with(onOther<demote>)},
            {0x100c, 91, with(onOther<approve>)},
            {0x100c, 93, with(onOther<reject>)},
            {0x100c, 95, with(onOther<expel>)},
            {0x100c, 97, with(acceptInvitation)},
            {0x100c, 99, with(withdraw<&Alliance::invited>)},
            {0x100c, 101, with(onOwn<upgrade, i32>)},
            {0x100c, 103, with(onOwn<changeText<&Alliance::introduction>, std::string>)},
            {0x100c, 105, with(onOwn<changeText<&Alliance::notice>, std::string>)},
            {0x100c, 107, with(contribute)},
            {0x100c, 109, with(onOwn<takeWelfare, i32>)},
            {0x100c, 111, with(apply)},
            {0x100c, 113, with(withdraw<&Alliance::applicants>)},
            {0x100c, 115, with(onInvited<invite>)},
            {0x100c, 117, with(onInvited<cancelInvitation>)},
            {0x100c, 119, with(onOwn<leave>)},
            {0x100c, 121, with(onOwn<resign>)},
            {0x100c, 149, with(draw)},
        },
};

}  // namespace server
