#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"

#include <algorithm>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/AllianceModule/AllianceNetManage.h"

namespace {

constexpr int kAnswered = 0, kRequested = 1, kRefused = 2;
constexpr int kMostRanks = 11;

unsigned ownID() {
  return static_cast<unsigned>(GeneralDataManage::sharedInstance()->GetPlayID());
}

AllianceNetManage* net() {
  return AllianceNetManage::GetSharedInstance();
}

}  // namespace

void AllianceInfoDataManage::tell(AllianceData type) {
  if (!listener_) return;
  AllianceManagerProtocol::Codes codes{{kAllianceDataType, type}};
  listener_->aDataRetrieved(codes);
}

bool AllianceInfoDataManage::ownComplete() const {
  return data_.own.complete() && (data_.own.info.id == 0 || data_.members.state == Loaded);
}

// --- queries

void AllianceInfoDataManage::askMissing(Alliance& alliance) {
  if (alliance.info.id == 0) return;
  if (alliance.details != Loaded) net()->ask(AskDetails, {alliance.info.id});
  if (alliance.rank != Loaded) net()->ask(AskRank, {alliance.info.id});
  alliance.details = std::max(alliance.details, Requested);
  alliance.rank = std::max(alliance.rank, Requested);
}

int AllianceInfoDataManage::answer(Alliance& alliance, AllianceBasicInfo& info) {
  if (alliance.complete()) {
    info = alliance.info;
    return kAnswered;
  }
  if (alliance.id == Loaded) askMissing(alliance);
  return kRequested;
}

template <class Value>
int AllianceInfoDataManage::answer(Cached<Value>& cached, Value& value, AllianceQuestion question) {
  if (cached.state == Loaded) {
    value = cached.value;
    return kAnswered;
  }
  if (data_.own.info.id == 0) return kRequested;
  net()->ask(question, {data_.own.info.id});
  cached.state = Requested;
  return kRequested;
}

int AllianceInfoDataManage::GetAID(unsigned& id) {
  id = data_.own.info.id;
  if (data_.own.id == Loaded) return kAnswered;
  net()->ask(AskAllianceOf, {ownID()});
  data_.own.id = Requested;
  return kRequested;
}

int AllianceInfoDataManage::GetAInfo(AllianceInfo& info) {
  unsigned id;
  if (GetAID(id) != kAnswered) return kRequested;
  if (ownComplete()) {
    static_cast<AllianceBasicInfo&>(info) = data_.own.info;
    static_cast<AllianceMembers&>(info) = data_.members.value;
    return kAnswered;
  }
  askMissing(data_.own);
  AllianceMembers members;
  answer(data_.members, members, AskMembers);
  AMemberState state;
  GetAMState(state);
  return kRequested;
}

int AllianceInfoDataManage::GetAIDApped(AllianceBasicInfo& info) {
  if (data_.appliedTo.id == NotAsked) {
    net()->ask(AskAppliedTo, {ownID()});
    data_.appliedTo.id = Requested;
  }
  return answer(data_.appliedTo, info);
}

int AllianceInfoDataManage::GetAIDInvited(AllianceBasicInfo& info) {
  if (data_.invitedBy.id == NotAsked) {
    net()->ask(AskInvitedBy, {ownID()});
    data_.invitedBy.id = Requested;
  }
  return answer(data_.invitedBy, info);
}

int AllianceInfoDataManage::GetABasicInfoOfTDPlayer(unsigned player, AllianceBasicInfo& info) {
  Alliance& alliance = data_.others[player];
  if (alliance.id == NotAsked) {
    net()->ask(AskAllianceOf, {player});
    alliance.id = Requested;
  }
  return answer(alliance, info);
}

int AllianceInfoDataManage::GetARankList(int first, int last, std::list<AllianceBasicInfo>& list) {
  if (first < 0 || last < first || last - first >= kMostRanks) return kRefused;
  bool complete = true;
  for (int rank = first; rank <= last; ++rank) {
    Alliance& alliance = data_.ranking[rank];
    alliance.info.rank = rank;
    if (alliance.complete()) list.push_back(alliance.info);
    complete &= alliance.complete();
  }
  if (complete) return kAnswered;
  net()->ask(AskRanking, {unsigned(first), unsigned(last)});
  return kRequested;
}

int AllianceInfoDataManage::GetAAppedList(std::vector<unsigned>& players, bool reload) {
  if (reload) ClearAAppedList();
  return answer(data_.applications, players, AskApplications);
}

int AllianceInfoDataManage::GetAInviteList(std::vector<unsigned>& players) {
  return answer(data_.invitations, players, AskInvitations);
}

int AllianceInfoDataManage::GetAMState(AMemberState& state) {
  if (data_.state.state == Loaded) {
    state = data_.state.value;
    return kAnswered;
  }
  if (data_.own.info.id == 0) return kRequested;
  net()->ask(AskMemberState, {ownID(), data_.own.info.id});
  data_.state.state = Requested;
  return kRequested;
}

int AllianceInfoDataManage::GetARankState(ARankState& state) {
  if (data_.rankCount.state == Loaded) {
    state = data_.rankCount.value;
    return kAnswered;
  }
  net()->ask(AskRankCount);
  return kRequested;
}

int AllianceInfoDataManage::GetAWarPointInof(AWarInfo& info) {
  return answer(data_.war, info, AskWar);
}

int AllianceInfoDataManage::GetAllianceTroopDispatch(std::vector<ATroopDispatch>& requests) {
  return answer(data_.helpRequests, requests, AskHelpRequests);
}

int AllianceInfoDataManage::GetAIDByNAme(const std::string& name, unsigned& id) {
  if (data_.named.state == Loaded && data_.name == name) {
    id = data_.named.value;
    return kAnswered;
  }
  data_.named = {0, Requested};
  data_.name = name;
  net()->GetAIDofAName(name);
  return kRequested;
}

void AllianceInfoDataManage::ClearAInfo() {
  data_.own = data_.appliedTo = data_.invitedBy = {};
  data_.members = {};
  data_.war = {};
  ClearAMState();
  ClearAAppedList();
  ClearAInviteList();
  ClearAllianceTroopDispatch();
}

bool AllianceInfoDataManage::HaveAlliance() {
  unsigned id;
  return GetAID(id) == kAnswered && id != 0;
}

int AllianceInfoDataManage::InOneAllianceWith(unsigned player) {
  AllianceInfo info;
  if (!HaveAlliance() || GetAInfo(info) != kAnswered) return 0;
  const auto has = [player](const std::vector<AllianceMember>& members) {
    return std::ranges::find(members, player, &AllianceMember::player) != members.end();
  };
  return info.president == player || has(info.managers) || has(info.members);
}

// --- answers

template <class Value>
void AllianceInfoDataManage::take(Cached<Value>& cached, const Value& value, AllianceData type) {
  cached = {value, Loaded};
  tell(type);
}

void AllianceInfoDataManage::takeID(Alliance& place, unsigned alliance, AllianceData type) {
  place = {};
  place.id = Loaded;
  place.info.id = alliance;
  askMissing(place);
  if (alliance == 0) tell(type);
}

template <class Change>
void AllianceInfoDataManage::change(unsigned alliance, Change change) {
  std::vector<AllianceData> complete;
  const auto changePlace = [&](Alliance& place, AllianceData type) {
    if (!place.is(alliance)) return;
    change(place);
    if (type == AllianceOwn ? ownComplete() : place.complete()) complete.push_back(type);
  };
  changePlace(data_.own, AllianceOwn);
  changePlace(data_.invitedBy, AllianceInvitedBy);
  changePlace(data_.appliedTo, AllianceAppliedTo);
  for (auto& [player, place] : data_.others) changePlace(place, AllianceOfPlayer);
  // The listener may ask for more and so change what is kept.
  for (const AllianceData type : complete) tell(type);
}

void AllianceInfoDataManage::SSendAIDBack(bool ok, unsigned player, unsigned alliance) {
  if (player == ownID() && ok) {
    data_.own = {};
    data_.own.id = Loaded;
    data_.own.info.id = alliance;
    // What the alliance's windows will show is asked for at once.
    if (alliance != 0) {
      AllianceInfo info;
      GetAInfo(info);
      std::vector<unsigned> players;
      GetAInviteList(players);
      GetAAppedList(players, false);
      AWarInfo war;
      GetAWarPointInof(war);
    } else {
      tell(AllianceOwn);
      AllianceBasicInfo info;
      GetAIDApped(info);
      GetAIDInvited(info);
      ARankState count;
      GetARankState(count);
      std::list<AllianceBasicInfo> ranking;
      GetARankList(1, 10, ranking);
    }
  }
  // Whose alliance can't be told counts as one without.
  if (const auto other = data_.others.find(player); other != data_.others.end())
    takeID(other->second, alliance, AllianceOfPlayer);
}

void AllianceInfoDataManage::SSendAInfoBack(bool ok, unsigned alliance, const AllianceBasicInfo& info) {
  const auto fill = [&](Alliance& place) {
    const int rank = place.info.rank;
    place.info = info;
    place.info.id = alliance;
    place.info.rank = rank;
    place.details = Loaded;
  };
  if (ok) change(alliance, fill);
  // One alliance that can't be shown doesn't hold up the whole list.
  bool ranked = false;
  for (auto& [rank, place] : data_.ranking) {
    if (!place.is(alliance)) continue;
    fill(place);
    if (!ok) place.info.name = place.info.introduction = place.info.notice = "Error!";
    ranked = true;
  }
  if (ranked && std::ranges::all_of(data_.ranking, [](auto& entry) { return entry.second.complete(); }))
    tell(AllianceRanking);
}

void AllianceInfoDataManage::SSendARankBack(bool ok, unsigned alliance, int rank) {
  if (!ok) return;
  change(alliance, [rank](Alliance& place) {
    place.info.rank = rank;
    place.rank = Loaded;
  });
}

void AllianceInfoDataManage::SSendARankListBack(int first, int last, const std::vector<unsigned>& alliances) {
  if (first < 0 || last < first || last - first >= kMostRanks) return;
  for (int rank = first; rank <= last; ++rank) {
    Alliance& place = data_.ranking[rank];
    if (place.id == Loaded) continue;
    const size_t index = static_cast<size_t>(rank - first);
    place.info.rank = rank;
    place.info.id = index < alliances.size() ? alliances[index] : 0;
    place.id = place.rank = Loaded;
    askMissing(place);
  }
  if (std::ranges::all_of(data_.ranking, [](auto& entry) { return entry.second.complete(); }))
    tell(AllianceRanking);
}

void AllianceInfoDataManage::SSendAMemberListBack(bool ok, unsigned alliance,
                                                  const AllianceMembers& members) {
  if (!ok || !data_.own.is(alliance)) return;
  data_.members = {members, Loaded};
  data_.own.info.memberCount = int(members.members.size() + members.managers.size()) + 1;
  if (ownComplete()) tell(AllianceOwn);
}

void AllianceInfoDataManage::SSendAAppListBack(bool ok, unsigned alliance,
                                               const std::vector<unsigned>& players) {
  if (ok && data_.own.is(alliance)) take(data_.applications, players, AllianceApplications);
}

void AllianceInfoDataManage::SSendAllianceInviteListBack(bool ok, unsigned alliance,
                                                         const std::vector<unsigned>& players) {
  if (ok && data_.own.is(alliance)) take(data_.invitations, players, AllianceInvitations);
}

void AllianceInfoDataManage::SSendAppOfPlayerBack(bool ok, unsigned player, unsigned alliance) {
  if (ok && player == ownID()) takeID(data_.appliedTo, alliance, AllianceAppliedTo);
}

void AllianceInfoDataManage::SSendAIDInviteThePlayerBack(bool ok, unsigned player, unsigned alliance) {
  if (ok && player == ownID()) takeID(data_.invitedBy, alliance, AllianceInvitedBy);
}

void AllianceInfoDataManage::SSendAMemberStateBack(bool ok, unsigned alliance, const AMemberState& state) {
  if (ok && data_.own.is(alliance)) take(data_.state, state, AllianceOwnState);
}

void AllianceInfoDataManage::SSendARankStateBack(const ARankState& state) {
  take(data_.rankCount, state, AllianceRankCount);
}

void AllianceInfoDataManage::SSendAWarInfoBack(bool ok, unsigned alliance, const AWarInfo& info) {
  if (ok && data_.own.is(alliance)) data_.war = {info, Loaded};
  tell(AllianceWar);
}

void AllianceInfoDataManage::SSendAIDByANameBack(const std::string& name, unsigned alliance) {
  if (name == data_.name) take(data_.named, alliance, AllianceByName);
}

void AllianceInfoDataManage::SSendAllianceTroopDispatchBack(const std::vector<ATroopDispatch>& requests) {
  take(data_.helpRequests, requests, AllianceHelpRequests);
}
