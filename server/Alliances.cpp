#include "server/Alliances.h"

#include <algorithm>

#include "GameClass/LocalDataModule/AllianceData/LocalAllianceData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/Rules/Days.h"
#include "server/Feature.h"

namespace server {

namespace {

using AllianceIDs = List<i32, i32>;

/// Null after a refusal: there is no such alliance.
const Alliance* findOrRefuse(const Call& call, u32 id) {
  const auto found = call.world.alliances.find(int(id));
  if (found != call.world.alliances.end()) return &found->second;
  call.refuse(u8(1), id);
  return nullptr;
}

/// Null after a refusal: the player isn't in it.
Alliance* ownAlliance(const Call& call, u32 id) {
  if (id != 0 && allianceOf(call.world, call.session.player) == int(id))
    return &call.world.alliances[int(id)];
  call.refuse(u8(1), id);
  return nullptr;
}

void tellAllianceOf(const Call& call, u32 player) {
  call.answer(u8(1), player, u32(allianceOf(call.world, int(player))));
}

auto detailsOf(const Alliance& alliance, u32 id) {
  return std::tuple(u8(1), id, u32(0), u32(alliance.president), alliance.name, i32(alliance.count()),
                    alliance.introduction, alliance.notice, i32(alliance.level), i32(alliance.construction));
}

void tellDetails(const Call& call, u32 id) {
  if (const Alliance* alliance = findOrRefuse(call, id)) call.answer(detailsOf(*alliance, id));
}

void tellRank(const Call& call, u32 id) {
  if (!findOrRefuse(call, id)) return;
  const std::vector<int> ids = allianceRanking(call.world);
  call.answer(u8(1), id, i32(std::ranges::find(ids, int(id)) - ids.begin() + 1));
}

void tellRanking(const Call& call, i32 first, i32 last) {
  const std::vector<int> ids = allianceRanking(call.world);
  AllianceIDs asked;
  for (int rank = std::max(first, 1); rank <= std::min(last, int(ids.size())); ++rank)
    asked.push_back(ids[size_t(rank) - 1]);
  call.answer(u8(1), first, last, asked);
}

void listMembers(const Call& call, u32 id) {
  const Alliance* alliance = findOrRefuse(call, id);
  if (!alliance) return;
  const auto ids = [](const std::vector<int>& players) {
    AllianceIDs list;
    list.assign(players.begin(), players.end());
    return list;
  };
  const auto points = [&](const std::vector<int>& players, int Alliance::Points::*which) {
    AllianceIDs list;
    for (const int player : players) list.push_back(alliance->points.get(player).*which);
    return list;
  };
  const auto all = [&](int Alliance::Points::*which) {
    return std::tuple(i32(alliance->points.get(alliance->president).*which),
                      points(alliance->managers, which), points(alliance->members, which));
  };
  call.answer(u8(1), id, u32(0), u32(0), ids(alliance->managers), ids(alliance->members),
              all(&Alliance::Points::left), all(&Alliance::Points::contributed));
}

/// Only for its own people.
template <std::vector<int> Alliance::*list>
void listPlayers(const Call& call, u32 id) {
  const Alliance* alliance = ownAlliance(call, id);
  if (!alliance) return;
  AllianceIDs players;
  players.assign((alliance->*list).begin(), (alliance->*list).end());
  call.answer(u8(1), id, players);
}

template <int Membership::*alliance>
void tellMembership(const Call& call, Own) {
  call.answer(u8(1), u32(call.session.player), u32(call.player().membership.*alliance));
}

void findByName(const Call& call, std::string name) {
  for (const auto& [id, alliance] : call.world.alliances)
    if (alliance.name == name) return call.answer(u8(1), name, u32(id));
  call.refuse(u8(1), name);
}

void tellMemberState(const Call& call, Own, u32 id) {
  const Alliance* alliance = ownAlliance(call, id);
  const u32 player = u32(call.session.player);
  if (!alliance) return;
  constexpr u32 kCollected = 6;
  const bool collected = hasWelfare(call.player(), call.world.now());
  call.answer(u8(1), player, id, i32(alliance->points.get(int(player)).left), collected ? kCollected : 0);
}

void countRanked(const Call& call) {
  call.answer(u8(1), u32(call.world.alliances.size()));
}

void tellWar(const Call& call, u32 id) {
  const Alliance* alliance = findOrRefuse(call, id);
  if (!alliance) return;
  u32 points = 0, attacks = 0, defences = 0;
  for (const int id : alliance->everybody()) {
    const auto player = call.world.players.find(id);
    if (player == call.world.players.end()) continue;
    const BattleCount& battles = player->second.battles;
    points += u32(battles.points());
    attacks += u32(battles.attacks);
    defences += u32(battles.defences);
  }
  call.answer(u8(1), id, points, attacks, defences);
}

void askForHelp(const Call& call, Own, u32 id) {
  Alliance* alliance = ownAlliance(call, id);
  if (!alliance) return;
  alliance->helpRequests[call.session.player] = call.world.now();
  call.answer(u8(1), u32(call.session.player), id);
}

void listHelpRequests(const Call& call, u32 id) {
  List<u16, std::tuple<u32, std::string, u8>> requests;
  if (id != 0 && allianceOf(call.world, call.session.player) == int(id)) {
    for (const auto& [player, time] : call.world.alliances[int(id)].helpRequests)
      if (const Player* host = call.world.player(player))
        requests.emplace_back(u32(player), timeText(time), u8(host->marches.guests.size()));
  }
  call.answer(requests);
}

}  // namespace

AllianceRules::Position Alliance::positionOf(int player) const {
  if (player == president) return AllianceRules::President;
  if (std::ranges::count(managers, player)) return AllianceRules::Manager;
  return std::ranges::count(members, player) ? AllianceRules::Member : AllianceRules::Outside;
}

std::vector<int> Alliance::everybody() const {
  std::vector<int> all{president};
  all.insert(all.end(), managers.begin(), managers.end());
  all.insert(all.end(), members.begin(), members.end());
  return all;
}

ALevelDataStr levelOf(const Alliance& alliance) {
  return localData<LocalAllianceData>()->getALevelDataOne(alliance.level);
}

bool Alliance::isFull() const {
  return count() >= levelOf(*this).members;
}

void updateMemberships(World& world) {
  struct Ties {
    int alliance = 0, appliedTo = 0, invitedBy = 0, production = 0;
  };
  ById<Ties> ties;
  for (const auto& [id, alliance] : world.alliances) {
    world.lastAlliance = std::max(world.lastAlliance, id);
    const int production = levelOf(alliance).productionBonus;
    for (const int player : alliance.everybody()) {
      ties[player].alliance = id;
      ties[player].production = production;
    }
    for (const int player : alliance.applicants) ties[player].appliedTo = id;
    for (const int player : alliance.invited) ties[player].invitedBy = id;
  }
  for (auto& [id, player] : world.players) {
    const Ties now = ties.get(id);
    // What has grown until now did so without the change.
    if (player.membership.production != now.production) world.player(id);
    player.membership.production = now.production;
    player.membership.alliance = now.alliance;
    player.membership.appliedTo = now.appliedTo;
    player.membership.invitedBy = now.invitedBy;
  }
}

std::vector<int> allianceRanking(const World& world) {
  std::vector<int> ids;
  for (const auto& [id, alliance] : world.alliances) ids.push_back(id);
  std::ranges::stable_sort(ids, std::greater(), [&](int id) {
    const Alliance& alliance = world.alliances.at(id);
    return std::pair(alliance.level, alliance.construction);
  });
  return ids;
}

void spreadDetails(GameServer& game, int id) {
  const Alliance& alliance = game.world().alliances.at(id);
  for (Session* session : game.listeners())
    if (alliance.has(session->player)) session->tell(0x100c, 8, detailsOf(alliance, u32(id)));
}

int allianceOf(const World& world, int player) {
  const auto found = world.players.find(player);
  return found == world.players.end() ? 0 : found->second.membership.alliance;
}

std::string allianceName(const World& world, const Player& player) {
  const auto found = world.alliances.find(player.membership.alliance);
  return found == world.alliances.end() ? "" : found->second.name;
}

bool hasWelfare(const Player& player, time_t now) {
  return player.membership.welfare != 0 && nextDay(player.membership.welfare) > now;
}

bool areAllies(const World& world, int player, int other) {
  const int alliance = allianceOf(world, player);
  return alliance != 0 && world.alliances.at(alliance).has(other);
}

const Feature kAlliances = {
    .commands =
        {
            {0x100c, 1, with(tellAllianceOf)},
            {0x100c, 7, with(tellDetails)},
            {0x100c, 9, with(tellRank)},
            {0x100c, 11, with(tellRanking)},
            {0x100c, 13, with(listMembers)},
            {0x100c, 15, with(listPlayers<&Alliance::applicants>)},
            {0x100c, 17, with(tellMembership<&Membership::appliedTo>)},
            {0x100c, 19, with(listPlayers<&Alliance::invited>)},
            {0x100c, 21, with(tellMembership<&Membership::invitedBy>)},
            {0x100c, 23, with(findByName)},
            {0x100c, 25, with(tellMemberState)},
            {0x100c, 27, with(countRanked)},
            {0x100c, 29, with(tellWar)},
            {0x100c, 145, with(askForHelp)},
            {0x100c, 147, with(listHelpRequests)},
        },
};

}  // namespace server
