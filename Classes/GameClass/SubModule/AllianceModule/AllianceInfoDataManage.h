#pragma once

#include <list>
#include <map>
#include <string>
#include <vector>

#include "GameClass/SubModule/AllianceModule/AllianceNetManage.h"
#include "GameClass/SubModule/AllianceModule/AllianceRecords.h"
#include "SingleInstance.h"
#include "engine/base/Callback.h"

/// What the client knows of the alliances. A query either answers at once (0) or asks the server (1). So who
/// shows it asks all the time, by `follow`; that sends no more questions.
class AllianceInfoDataManage {
 public:
  static AllianceInfoDataManage* GetIntance() { return SingleInstance<AllianceInfoDataManage>::get(); }
  static void DestoryIntance() { SingleInstance<AllianceInfoDataManage>::destroy(); }

  /// Forgets everything: who logs in asks anew.
  void InitData() { data_ = {}; }
  /// Hears when the player joins or is expelled; the last one that was set does.
  void onNotice(eng::Callback<AllianceNotice> hear) { notice_ = std::move(hear); }

  // The queries

  int GetAID(unsigned& id);
  /// The player's own alliance; its id is 0 without one.
  int GetAInfo(AllianceInfo& info);
  int GetAIDApped(AllianceBasicInfo& info);
  int GetAIDInvited(AllianceBasicInfo& info);
  int GetABasicInfoOfTDPlayer(unsigned player, AllianceBasicInfo& info);
  /// Adds the alliances of these ranks. At most 11 at a time, else it refuses (2).
  int GetARankList(int first, int last, std::list<AllianceBasicInfo>& list);
  int GetAAppedList(std::vector<unsigned>& players, bool reload);
  int GetAInviteList(std::vector<unsigned>& players);
  int GetAMState(AMemberState& state);
  int GetARankState(ARankState& state);
  int GetAWarPointInof(AWarInfo& info);
  /// 0 where no alliance has the name. An answer holds for once: others found alliances at any time.
  int GetAIDByNAme(const std::string& name, unsigned& id);
  int GetAllianceTroopDispatch(std::vector<ATroopDispatch>& requests);

  // What others may have changed. The next query asks for it, and the queries answer as before until it
  // comes.

  /// All that the alliance's window shows.
  void UpdateAInfo();
  /// The alliance that the player has applied to, and the one that has invited him.
  void UpdateOffers();
  void UpdateAAppedList() { data_.applications.state.renew(); }
  void UpdateAInviteList() { data_.invitations.state.renew(); }
  void UpdateRanking();
  /// Another player's alliance, also whether it is the own one.
  void UpdateAllianceOf(unsigned player);

  // What is forgotten, and asked for by the next query

  /// All about the player's own alliance.
  void ClearAInfo();
  void ClearAIDApped() { data_.appliedTo = {}; }
  void ClearAIDInvited() { data_.invitedBy = {}; }
  void ClearAAppedList() { data_.applications = {}; }
  void ClearAInviteList() { data_.invitations = {}; }
  void ClearAMState() { data_.state = {}; }
  void ClearARankState() { data_.rankCount = {}; }
  void ClearARankList() { data_.ranking.clear(); }
  void ClearABasicInfoOfTDPlayers() { data_.others.clear(); }
  void ClearAllianceTroopDispatch() { data_.helpRequests = {}; }

  // Answered at once; what isn't known yet is asked for.

  bool HaveAlliance();
  int InOneAllianceWith(unsigned player);
  /// The player's position in his alliance; `AllianceRules` tells what he may do. Asks for nothing.
  AllianceRules::Position GetAPos() const;
  /// The percent that his alliance adds to what the city produces.
  int GetProductionBonus() const;

  // The operations. Each covers the screen until it is answered. What has changed by then is right here
  // already, or asked for anew: gold, goods and points are booked, lists follow. False: the connection is
  // gone, and no answer comes.

  /// Hears the answer to the operation that was just sent; only one is under way at a time.
  void whenAnswered(eng::Callback<const AllianceAnswer&> hear) { answered_ = std::move(hear); }

  bool CreateAlliance(const std::string& name);
  bool DismissAlliance() { return operate(AllianceOperation::Dismiss); }
  bool PresidentTransfer(unsigned player) { return operate(AllianceOperation::HandOver, player); }
  bool ApointManager(unsigned player) { return operate(AllianceOperation::Appoint, player); }
  bool RemoveManager(unsigned player) { return operate(AllianceOperation::Demote, player); }
  bool ApproveApp(unsigned player) { return operate(AllianceOperation::Approve, player); }
  bool RejectApp(unsigned player) { return operate(AllianceOperation::Reject, player); }
  bool RemoveMember(unsigned player) { return operate(AllianceOperation::Expel, player); }
  bool ApproveInvite();
  bool RejectInvite();
  bool AppAlliance(unsigned alliance);
  bool CancelAppAlliance();
  bool InvitePlayer(unsigned player);
  bool CancelInvite(unsigned player);
  bool WithdrawFromAlliance() { return operate(AllianceOperation::Leave); }
  bool ManagerResign() { return operate(AllianceOperation::Resign); }
  bool UpgradeAlliance();
  bool ModifyIntorduce(const std::string& text);
  bool ModifyNotice(const std::string& text);
  bool Contribute(int gold);
  bool ReceiveWelfare();
  bool AppealToAlliance() { return operate(AllianceOperation::AskForHelp); }
  /// A draw of the lottery.
  bool AllianceDrawLevel(int level);
  /// The members as they are now; `done` hears whether they have come.
  bool UpdateMemberList(eng::Callback<bool> done);

  // The answers, as the net module reads them. Where one failed, `ok` is false and the rest empty.

  void SSendAIDBack(bool ok, unsigned player, unsigned alliance);
  void SSendAInfoBack(bool ok, unsigned alliance, const AllianceBasicInfo& info);
  void SSendARankBack(bool ok, unsigned alliance, int rank);
  void SSendARankListBack(int first, int last, const std::vector<unsigned>& alliances);
  void SSendAMemberListBack(bool ok, unsigned alliance, const AllianceMembers& members);
  void SSendAAppListBack(bool ok, unsigned alliance, const std::vector<unsigned>& players);
  void SSendAllianceInviteListBack(bool ok, unsigned alliance, const std::vector<unsigned>& players);
  void SSendAppOfPlayerBack(bool ok, unsigned player, unsigned alliance);
  void SSendAIDInviteThePlayerBack(bool ok, unsigned player, unsigned alliance);
  void SSendAMemberStateBack(bool ok, unsigned alliance, const AMemberState& state);
  void SSendARankStateBack(const ARankState& state);
  void SSendAWarInfoBack(bool ok, unsigned alliance, const AWarInfo& info);
  void SSendAIDByANameBack(const std::string& name, unsigned alliance);
  void SSendAllianceTroopDispatchBack(const std::vector<ATroopDispatch>& requests);

  void SSendOperationBack(AllianceOperation::Type type, const AllianceAnswer& answer);
  void SSendAllianceDrawBack(const AllianceAnswer& answer, int points);

  // What the server tells unasked

  void SSendApproveApplicationNotify(unsigned player, unsigned alliance);
  void PromoteToManagerNotify(unsigned player, unsigned alliance);
  void DemoteToMemberNotify(unsigned player, unsigned alliance);
  void PromoteToPresidentNotify(unsigned player, unsigned alliance);
  void RemovedByAllianceNotify(unsigned player, unsigned alliance);
  void InvitedByAllianceNotify(unsigned player, unsigned alliance);

 private:
  /// Something that the server knows.
  class Piece {
   public:
    bool loaded() const { return loaded_; }
    void arrive() {
      loaded_ = true;
      wanted_ = false;
      next_ = 0;
    }
    void renew() { wanted_ = true; }
    /// Whether a question for it has to go out. What has failed or got lost is asked for again, a little
    /// later.
    bool shallAsk();

   private:
    bool loaded_ = false, wanted_ = true;
    int64_t next_ = 0;
  };

  template <class Value>
  struct Cached {
    Value value{};
    Piece state;
  };
  /// An alliance that comes in pieces: its id, its information, its rank.
  struct Alliance {
    AllianceBasicInfo info;
    Piece id, details, rank;

    bool complete() const { return id.loaded() && (info.id == 0 || (details.loaded() && rank.loaded())); }
    bool is(unsigned alliance) const { return id.loaded() && alliance != 0 && info.id == alliance; }
  };
  struct Data {
    Alliance own, appliedTo, invitedBy;
    Cached<AllianceMembers> members;
    Cached<AMemberState> state;
    Cached<std::vector<unsigned>> applications, invitations;
    std::map<int, Alliance> ranking;      // by rank, which is known before the rest
    std::map<unsigned, Alliance> others;  // by player
    Cached<ARankState> rankCount;
    Cached<AWarInfo> war;
    Cached<std::vector<ATroopDispatch>> helpRequests;
    std::string name;  // that was looked up last
    Cached<unsigned> named;
    std::string introduction, notice;  // that are being changed
    int welfareLevel = 0;              // of the welfare that is being taken
    eng::Callback<bool> membersCame;
  };

  /// Of what belongs to the player's own alliance.
  void askFor(Piece& piece, AllianceQuestion question);
  template <class Value>
  int answer(Cached<Value>& cached, Value& value, AllianceQuestion question);
  int answer(Alliance& alliance, AllianceBasicInfo& info);
  template <class Value>
  void take(Cached<Value>& cached, const Value& value);
  void setID(Alliance& place, unsigned alliance);
  void takeID(Alliance& place, unsigned alliance);
  void askMissing(Alliance& alliance);
  /// Changes an alliance wherever it is kept.
  template <class Change>
  void change(unsigned alliance, Change change);
  bool ownComplete() const;

  /// In his own alliance, and on one of its people.
  bool operate(AllianceOperation::Type operation);
  bool operate(AllianceOperation::Type operation, unsigned player);

  /// The player is in another alliance than before, or in none.
  void askOwnAnew();
  void hasChanged(AllianceOperation::Type type, const AllianceAnswer& answer);
  void hasContributed(int gold);
  void hasTakenWelfare();
  void payPoints(int points);
  /// Of the player.
  AllianceMember* ownEntry();
  void move(unsigned player, std::vector<AllianceMember>& from, std::vector<AllianceMember>& to);
  void changePresident(unsigned player);
  /// A push or an answer is only believed when it is about the player in his alliance.
  bool concerns(unsigned player, unsigned alliance) const;

  eng::Callback<AllianceNotice> notice_;
  eng::Callback<const AllianceAnswer&> answered_;
  Data data_;
  time_t stateEnds_ = 0;  // when the player's state has to be asked for anew: it belongs to its day
};
