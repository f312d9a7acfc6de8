#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"

#include <algorithm>

#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/ToPlayer.h"
#include "GameClass/LocalDataModule/AllianceData/AllianceDraw.h"
#include "GameClass/LocalDataModule/AllianceData/LocalAllianceData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/Rules/Days.h"
#include "GameClass/SubModule/AllianceModule/AllianceNetManage.h"
#include "GameClass/SubModule/QuestModule/TaskDataProvideModule.h"
#include "GameFunction.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"

namespace {

constexpr int kAnswered = 0, kRequested = 1, kRefused = 2;
constexpr int kMostRanks = 11;

unsigned ownID() {
  return static_cast<unsigned>(GeneralDataManage::sharedInstance()->GetPlayID());
}

AllianceNetManage* net() {
  return AllianceNetManage::GetSharedInstance();
}

time_t now() {
  return CGamePlayer::SharedIntance()->GetRemoteTime().time();
}

TaskDataProvideModule* ledger() {
  return controlModule<TaskDataProvideModule>();
}

}  // namespace

bool AllianceInfoDataManage::Piece::shallAsk() {
  constexpr int kPause = 5;
  if (!wanted_ || netSeconds() < next_) return false;
  next_ = netSeconds() + kPause;
  return true;
}

bool AllianceInfoDataManage::ownComplete() const {
  return data_.own.complete() && (data_.own.info.id == 0 || data_.members.state.loaded());
}

// --- queries

void AllianceInfoDataManage::askMissing(Alliance& alliance) {
  if (alliance.info.id == 0) return;
  if (alliance.details.shallAsk()) net()->send(AskDetails, alliance.info.id);
  if (alliance.rank.shallAsk()) net()->send(AskRank, alliance.info.id);
}

int AllianceInfoDataManage::answer(Alliance& alliance, AllianceBasicInfo& info) {
  if (alliance.id.loaded()) askMissing(alliance);
  if (!alliance.complete()) return kRequested;
  info = alliance.info;
  return kAnswered;
}

void AllianceInfoDataManage::askFor(Piece& piece, AllianceQuestion question) {
  if (data_.own.info.id != 0 && piece.shallAsk()) net()->send(question, data_.own.info.id);
}

template <class Value>
int AllianceInfoDataManage::answer(Cached<Value>& cached, Value& value, AllianceQuestion question) {
  askFor(cached.state, question);
  if (!cached.state.loaded()) return kRequested;
  value = cached.value;
  return kAnswered;
}

int AllianceInfoDataManage::GetAID(unsigned& id) {
  id = data_.own.info.id;
  if (data_.own.id.loaded()) return kAnswered;
  if (data_.own.id.shallAsk()) net()->send(AskAllianceOf, ownID());
  return kRequested;
}

int AllianceInfoDataManage::GetAInfo(AllianceInfo& info) {
  unsigned id;
  if (GetAID(id) != kAnswered) return kRequested;
  askMissing(data_.own);
  askFor(data_.members.state, AskMembers);
  AMemberState state;
  GetAMState(state);
  if (!ownComplete()) return kRequested;
  info = {data_.own.info, data_.members.value};
  return kAnswered;
}

int AllianceInfoDataManage::GetAIDApped(AllianceBasicInfo& info) {
  if (data_.appliedTo.id.shallAsk()) net()->send(AskAppliedTo, ownID());
  return answer(data_.appliedTo, info);
}

int AllianceInfoDataManage::GetAIDInvited(AllianceBasicInfo& info) {
  if (data_.invitedBy.id.shallAsk()) net()->send(AskInvitedBy, ownID());
  return answer(data_.invitedBy, info);
}

int AllianceInfoDataManage::GetABasicInfoOfTDPlayer(unsigned player, AllianceBasicInfo& info) {
  Alliance& alliance = data_.others[player];
  if (alliance.id.shallAsk()) net()->send(AskAllianceOf, player);
  return answer(alliance, info);
}

int AllianceInfoDataManage::GetARankList(int first, int last, std::list<AllianceBasicInfo>& list) {
  if (first < 0 || last < first || last - first >= kMostRanks) return kRefused;
  bool complete = true, ask = false;
  for (int rank = first; rank <= last; ++rank) {
    Alliance& alliance = data_.ranking[rank];
    alliance.info.rank = rank;
    if (alliance.complete()) list.push_back(alliance.info);
    complete &= alliance.complete();
    ask |= alliance.id.shallAsk();
    askMissing(alliance);
  }
  if (ask) net()->send(AskRanking, first, last);
  return complete ? kAnswered : kRequested;
}

int AllianceInfoDataManage::GetAAppedList(std::vector<unsigned>& players, bool reload) {
  if (reload) ClearAAppedList();
  return answer(data_.applications, players, AskApplications);
}

int AllianceInfoDataManage::GetAInviteList(std::vector<unsigned>& players) {
  return answer(data_.invitations, players, AskInvitations);
}

int AllianceInfoDataManage::GetAMState(AMemberState& state) {
  if (data_.state.state.loaded() && now() >= stateEnds_) ClearAMState();
  if (data_.own.info.id != 0 && data_.state.state.shallAsk())
    net()->send(AskMemberState, ownID(), data_.own.info.id);
  if (!data_.state.state.loaded()) return kRequested;
  state = data_.state.value;
  return kAnswered;
}

int AllianceInfoDataManage::GetARankState(ARankState& state) {
  if (data_.rankCount.state.shallAsk()) net()->send(AskRankCount);
  if (!data_.rankCount.state.loaded()) return kRequested;
  state = data_.rankCount.value;
  return kAnswered;
}

int AllianceInfoDataManage::GetAWarPointInof(AWarInfo& info) {
  return answer(data_.war, info, AskWar);
}

int AllianceInfoDataManage::GetAllianceTroopDispatch(std::vector<ATroopDispatch>& requests) {
  return answer(data_.helpRequests, requests, AskHelpRequests);
}

int AllianceInfoDataManage::GetAIDByNAme(const std::string& name, unsigned& id) {
  if (data_.name != name) data_.named = {};
  data_.name = name;
  if (data_.named.state.shallAsk()) net()->GetAIDofAName(name);
  if (!data_.named.state.loaded()) return kRequested;
  id = std::exchange(data_.named, {}).value;
  return kAnswered;
}

void AllianceInfoDataManage::UpdateAInfo() {
  for (Piece* piece :
       {&data_.own.details, &data_.own.rank, &data_.members.state, &data_.state.state, &data_.war.state})
    piece->renew();
}

void AllianceInfoDataManage::UpdateOffers() {
  data_.appliedTo.id.renew();
  data_.invitedBy.id.renew();
}

void AllianceInfoDataManage::UpdateRanking() {
  data_.rankCount.state.renew();
  for (auto& [rank, place] : data_.ranking) place.id.renew();
}

void AllianceInfoDataManage::UpdateAllianceOf(unsigned player) {
  data_.others[player].id.renew();
  data_.members.state.renew();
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
  return GetAInfo(info) == kAnswered && info.positionOf(player) != AllianceRules::Outside;
}

AllianceRules::Position AllianceInfoDataManage::GetAPos() const {
  if (!ownComplete()) return AllianceRules::Outside;
  return AllianceInfo{data_.own.info, data_.members.value}.positionOf(ownID());
}

int AllianceInfoDataManage::GetProductionBonus() const {
  return localData<LocalAllianceData>()->getALevelDataOne(data_.own.info.level).productionBonus;
}

// --- operations

bool AllianceInfoDataManage::CreateAlliance(const std::string& name) {
  return net()->operate(AllianceOperation::Create, ownID(), name);
}

bool AllianceInfoDataManage::operate(AllianceOperation::Type operation) {
  return net()->operate(operation, ownID(), data_.own.info.id);
}

bool AllianceInfoDataManage::operate(AllianceOperation::Type operation, unsigned player) {
  return net()->operate(operation, ownID(), player, data_.own.info.id);
}

bool AllianceInfoDataManage::AppAlliance(unsigned alliance) {
  return net()->operate(AllianceOperation::Apply, ownID(), alliance);
}

bool AllianceInfoDataManage::CancelAppAlliance() {
  return net()->operate(AllianceOperation::WithdrawApplication, ownID(), data_.appliedTo.info.id);
}

bool AllianceInfoDataManage::ApproveInvite() {
  return net()->operate(AllianceOperation::AcceptInvitation, ownID(), data_.invitedBy.info.id);
}

bool AllianceInfoDataManage::RejectInvite() {
  return net()->operate(AllianceOperation::RefuseInvitation, ownID(), data_.invitedBy.info.id);
}

bool AllianceInfoDataManage::InvitePlayer(unsigned player) {
  return net()->operate(AllianceOperation::Invite, player, data_.own.info.id);
}

bool AllianceInfoDataManage::CancelInvite(unsigned player) {
  return net()->operate(AllianceOperation::CancelInvitation, player, data_.own.info.id);
}

bool AllianceInfoDataManage::UpgradeAlliance() {
  return net()->operate(
      AllianceOperation::Upgrade, ownID(), data_.own.info.id,
      i32(localData<LocalAllianceData>()->getALevelDataOne(data_.own.info.level).pointsToNext));
}

bool AllianceInfoDataManage::ModifyIntorduce(const std::string& text) {
  data_.introduction = text;
  return net()->operate(AllianceOperation::ChangeIntroduction, ownID(), data_.own.info.id, text);
}

bool AllianceInfoDataManage::ModifyNotice(const std::string& text) {
  data_.notice = text;
  return net()->operate(AllianceOperation::ChangeNotice, ownID(), data_.own.info.id, text);
}

bool AllianceInfoDataManage::Contribute(int gold) {
  return net()->operate(AllianceOperation::Contribute, ownID(), data_.own.info.id, i32(gold), i32(0));
}

bool AllianceInfoDataManage::ReceiveWelfare() {
  data_.welfareLevel = data_.own.info.level;
  return net()->operate(AllianceOperation::TakeWelfare, ownID(), data_.own.info.id, i32(data_.welfareLevel));
}

bool AllianceInfoDataManage::AllianceDrawLevel(int level) {
  return net()->operate(AllianceOperation::Draw, data_.own.info.id, i32(level));
}

bool AllianceInfoDataManage::UpdateMemberList(eng::Callback<bool> done) {
  data_.membersCame = std::move(done);
  return net()->ask(AskMembers, data_.own.info.id);
}

// --- answers

template <class Value>
void AllianceInfoDataManage::take(Cached<Value>& cached, const Value& value) {
  cached.value = value;
  cached.state.arrive();
}

/// What was known of the same alliance is shown until it has come anew.
void AllianceInfoDataManage::setID(Alliance& place, unsigned alliance) {
  if (!place.is(alliance)) place = {};
  place.id.arrive();
  place.info.id = alliance;
  place.details.renew();
  place.rank.renew();
}

void AllianceInfoDataManage::takeID(Alliance& place, unsigned alliance) {
  setID(place, alliance);
  askMissing(place);
}

template <class Change>
void AllianceInfoDataManage::change(unsigned alliance, Change change) {
  const auto changePlace = [&](Alliance& place) {
    if (place.is(alliance)) change(place);
  };
  for (Alliance* place : {&data_.own, &data_.invitedBy, &data_.appliedTo}) changePlace(*place);
  for (auto& [player, place] : data_.others) changePlace(place);
}

void AllianceInfoDataManage::SSendAIDBack(bool ok, unsigned player, unsigned alliance) {
  if (player == ownID() && ok) {
    data_.own = {};
    setID(data_.own, alliance);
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
    takeID(other->second, alliance);
}

void AllianceInfoDataManage::SSendAInfoBack(bool ok, unsigned alliance, const AllianceBasicInfo& info) {
  const auto fill = [&](Alliance& place) {
    const int rank = place.info.rank;
    place.info = info;
    place.info.id = alliance;
    place.info.rank = rank;
    place.details.arrive();
  };
  if (ok) change(alliance, fill);
  if (ok && data_.own.is(alliance))  // what comes unasked tells of a change, which these follow
    for (Piece* piece :
         {&data_.own.rank, &data_.members.state, &data_.applications.state, &data_.invitations.state})
      piece->renew();
  // One alliance that can't be shown doesn't hold up the whole list.
  for (auto& [rank, place] : data_.ranking) {
    if (!place.is(alliance)) continue;
    fill(place);
    if (!ok) place.info.name = place.info.introduction = place.info.notice = "Error!";
  }
}

void AllianceInfoDataManage::SSendARankBack(bool ok, unsigned alliance, int rank) {
  if (!ok) return;
  change(alliance, [rank](Alliance& place) {
    place.info.rank = rank;
    place.rank.arrive();
  });
}

void AllianceInfoDataManage::SSendARankListBack(int first, int last, const std::vector<unsigned>& alliances) {
  if (first < 0 || last < first || last - first >= kMostRanks) return;
  for (int i = 0; i <= last - first; ++i) {
    Alliance& place = data_.ranking[first + i];
    setID(place, size_t(i) < alliances.size() ? alliances[size_t(i)] : 0);
    place.info.rank = first + i;
    place.rank.arrive();
    askMissing(place);
  }
}

void AllianceInfoDataManage::SSendAMemberListBack(bool ok, unsigned alliance,
                                                  const AllianceMembers& members) {
  const bool own = ok && data_.own.is(alliance);
  if (own) {
    data_.members.value = members;
    data_.members.state.arrive();
    data_.own.info.memberCount = int(members.members.size() + members.managers.size()) + 1;
  }
  if (const eng::Callback<bool> came = std::exchange(data_.membersCame, {})) {
    stopWaiting();
    came(own);
  }
}

void AllianceInfoDataManage::SSendAAppListBack(bool ok, unsigned alliance,
                                               const std::vector<unsigned>& players) {
  if (ok && data_.own.is(alliance)) take(data_.applications, players);
}

void AllianceInfoDataManage::SSendAllianceInviteListBack(bool ok, unsigned alliance,
                                                         const std::vector<unsigned>& players) {
  if (ok && data_.own.is(alliance)) take(data_.invitations, players);
}

void AllianceInfoDataManage::SSendAppOfPlayerBack(bool ok, unsigned player, unsigned alliance) {
  if (ok && player == ownID()) takeID(data_.appliedTo, alliance);
}

void AllianceInfoDataManage::SSendAIDInviteThePlayerBack(bool ok, unsigned player, unsigned alliance) {
  if (ok && player == ownID()) takeID(data_.invitedBy, alliance);
}

void AllianceInfoDataManage::SSendAMemberStateBack(bool ok, unsigned alliance, const AMemberState& state) {
  if (!ok || !data_.own.is(alliance)) return;
  // An answer that crosses midnight may still be yesterday's.
  constexpr int kMinute = 60, kDay = 24 * 3600, kLater = 5;
  stateEnds_ = nextDay(now());
  if (state.daily == AMemberState::kCollected && stateEnds_ - now() > kDay - kMinute)
    stateEnds_ = now() + kLater;
  take(data_.state, state);
}

void AllianceInfoDataManage::SSendARankStateBack(const ARankState& state) {
  take(data_.rankCount, state);
}

void AllianceInfoDataManage::SSendAWarInfoBack(bool ok, unsigned alliance, const AWarInfo& info) {
  if (ok && data_.own.is(alliance)) take(data_.war, info);
}

void AllianceInfoDataManage::SSendAIDByANameBack(const std::string& name, unsigned alliance) {
  if (name == data_.name) take(data_.named, alliance);
}

void AllianceInfoDataManage::SSendAllianceTroopDispatchBack(const std::vector<ATroopDispatch>& requests) {
  take(data_.helpRequests, requests);
}

// --- answers to operations

bool AllianceInfoDataManage::concerns(unsigned player, unsigned alliance) const {
  return player == ownID() && data_.own.is(alliance);
}

void AllianceInfoDataManage::askOwnAnew() {
  ClearAInfo();
  AllianceInfo info;
  GetAInfo(info);
}

AllianceMember* AllianceInfoDataManage::ownEntry() {
  AllianceMembers& all = data_.members.value;
  if (data_.own.info.president == ownID()) return &all.leader;
  for (auto* list : {&all.managers, &all.members}) {
    const auto found = std::ranges::find(*list, ownID(), &AllianceMember::player);
    if (found != list->end()) return &*found;
  }
  return nullptr;
}

void AllianceInfoDataManage::move(unsigned player, std::vector<AllianceMember>& from,
                                  std::vector<AllianceMember>& to) {
  const auto found = std::ranges::find(from, player, &AllianceMember::player);
  if (found == from.end()) return;
  to.push_back(*found);
  from.erase(found);
}

void AllianceInfoDataManage::changePresident(unsigned player) {
  AllianceMembers& all = data_.members.value;
  std::vector<AllianceMember> next;
  move(player, all.managers, next);
  move(player, all.members, next);
  if (next.empty()) return;
  all.leader.player = data_.own.info.president;
  all.members.push_back(all.leader);
  all.leader = next[0];
  data_.own.info.president = player;
}

void AllianceInfoDataManage::hasContributed(int gold) {
  playWAV("Sound/obtain_gold.wav");
  ledger()->UseResource(Property::Gold, gold);
  const int points = gold / std::max(localData<LocalAllianceData>()->getAInitData().goldPerContribution, 1);
  data_.state.value.points += points;
  data_.own.info.construction += points;
  if (AllianceMember* own = ownEntry()) {
    own->points += points;
    own->contributed += points;
  }
}

void AllianceInfoDataManage::payPoints(int points) {
  int& left = data_.state.value.points;
  left = std::max(left - points, 0);
  if (AllianceMember* own = ownEntry()) own->points -= points;
}

void AllianceInfoDataManage::hasTakenWelfare() {
  playWAV("Sound/obtain_gold.wav");
  const ALevelDataStr level = localData<LocalAllianceData>()->getALevelDataOne(data_.welfareLevel);
  data_.state.value.daily = AMemberState::kCollected;
  stateEnds_ = nextDay(now());
  payPoints(level.welfareContribution);
  ledger()->Obtain(Property::Gold, level.welfareGold);
  ledger()->Obtain(level.welfareGoods);
}

void AllianceInfoDataManage::SSendAllianceDrawBack(const AllianceAnswer& answer, int points) {
  if (answer.done) {
    payPoints(points);
    if (const AllianceDrawPrize* won = AllianceDraw::GetIntance()->GetDrawPrize(answer.level, answer.prize))
      for (const Prize& prize : won->prizes) ledger()->Obtain(prize.id, prize.count);
  }
  data_.state.state.renew();
  std::exchange(answered_, {})(answer);
}

void AllianceInfoDataManage::hasChanged(AllianceOperation::Type type, const AllianceAnswer& answer) {
  AllianceBasicInfo& own = data_.own.info;
  AllianceMembers& all = data_.members.value;
  switch (type) {
    case AllianceOperation::Create:
      ledger()->UseResource(Property::Gold, localData<LocalAllianceData>()->getAInitData().gold);
      return askOwnAnew();
    case AllianceOperation::Leave:
    case AllianceOperation::Dismiss:
    case AllianceOperation::AcceptInvitation:
      return askOwnAnew();
    case AllianceOperation::Apply:
      return ClearAIDApped();
    case AllianceOperation::WithdrawApplication:
      data_.appliedTo.info = {};
      return;
    case AllianceOperation::RefuseInvitation:
      data_.invitedBy.info = {};
      return;
    default:
      break;
  }
  if (!data_.own.is(answer.alliance)) return;
  switch (type) {
    case AllianceOperation::HandOver:
      return changePresident(answer.target);
    case AllianceOperation::Appoint:
      return move(answer.target, all.members, all.managers);
    case AllianceOperation::Demote:
      return move(answer.target, all.managers, all.members);
    case AllianceOperation::Resign:
      return move(answer.player, all.managers, all.members);
    case AllianceOperation::Approve:
      all.members.push_back({answer.target});
      ++own.memberCount;
      [[fallthrough]];
    case AllianceOperation::Reject:
      std::erase(data_.applications.value, answer.target);
      return;
    case AllianceOperation::Expel:
      own.memberCount -= int(std::erase_if(
          all.members, [&](const AllianceMember& member) { return member.player == answer.target; }));
      return;
    case AllianceOperation::Invite:
      data_.invitations.value.push_back(answer.player);
      return;
    case AllianceOperation::CancelInvitation:
      std::erase(data_.invitations.value, answer.player);
      return;
    case AllianceOperation::Upgrade:
      own.construction =
          std::max(own.construction -
                       localData<LocalAllianceData>()->getALevelDataOne(data_.own.info.level).pointsToNext,
                   0);
      ++own.level;
      return;
    case AllianceOperation::ChangeIntroduction:
      own.introduction = data_.introduction;
      return;
    case AllianceOperation::ChangeNotice:
      own.notice = data_.notice;
      return;
    case AllianceOperation::Contribute:
      return hasContributed(answer.gold);
    case AllianceOperation::TakeWelfare:
      return hasTakenWelfare();
    default:
      return;
  }
}

void AllianceInfoDataManage::SSendOperationBack(AllianceOperation::Type type, const AllianceAnswer& answer) {
  const bool ofOther = type == AllianceOperation::Invite || type == AllianceOperation::CancelInvitation;
  if (!ofOther && answer.player != ownID()) return;
  if (answer.done) hasChanged(type, answer);
  UpdateAInfo();
  if (!answer.done) {  // mostly because others have changed something
    UpdateOffers();
    UpdateAAppedList();
    UpdateAInviteList();
  }
  std::exchange(answered_, {})(answer);
}

// --- what the server tells unasked

void AllianceInfoDataManage::SSendApproveApplicationNotify(unsigned player, unsigned alliance) {
  if (player != ownID()) return;
  askOwnAnew();
  notice_(AllianceJoined);
}

void AllianceInfoDataManage::PromoteToManagerNotify(unsigned player, unsigned alliance) {
  if (!concerns(player, alliance)) return;
  move(player, data_.members.value.members, data_.members.value.managers);
  UpdateAInfo();
}

void AllianceInfoDataManage::DemoteToMemberNotify(unsigned player, unsigned alliance) {
  if (!concerns(player, alliance)) return;
  move(player, data_.members.value.managers, data_.members.value.members);
  UpdateAInfo();
}

void AllianceInfoDataManage::PromoteToPresidentNotify(unsigned player, unsigned alliance) {
  if (!concerns(player, alliance)) return;
  changePresident(player);
  UpdateAInfo();
}

void AllianceInfoDataManage::RemovedByAllianceNotify(unsigned player, unsigned alliance) {
  if (player != ownID()) return;
  askOwnAnew();
  notice_(AllianceExpelled);
}

void AllianceInfoDataManage::InvitedByAllianceNotify(unsigned player, unsigned alliance) {
  if (player != ownID()) return;
  ClearAIDInvited();
  ClearAIDApped();  // who is invited has been rejected
  AllianceBasicInfo info;
  GetAIDInvited(info);
}
