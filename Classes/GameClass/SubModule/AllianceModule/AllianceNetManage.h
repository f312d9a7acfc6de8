#pragma once

#include <string>

#include "GameClass/DefineModule/CmdHandleDelegate.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/SubModule/AllianceModule/AllianceRecords.h"
#include "SingleInstance.h"

/// The questions of command group 0x100c; each is answered with the next action.
enum AllianceQuestion {
  AskAllianceOf = 1,  ///< a player
  AskDetails = 7,
  AskRank = 9,
  AskRanking = 11,
  AskMembers = 13,
  AskApplications = 15,
  AskAppliedTo = 17,
  AskInvitations = 19,
  AskInvitedBy = 21,
  AskByName = 23,
  AskMemberState = 25,
  AskRankCount = 27,
  AskWar = 29,
  AskHelpRequests = 147,
};

/// The net module of the alliances; it stands outside the registry. `AllianceInfoDataManage` decides what is
/// asked and keeps the answers.
class AllianceNetManage : public CmdHandleDelegate {
 public:
  static AllianceNetManage* GetSharedInstance() { return SingleInstance<AllianceNetManage>::get(); }

  void cmdHandle(CommandMessage* message) override;

  /// `about` are ids and ranks.
  template <class... Numbers>
  void send(AllianceQuestion question, Numbers... about) {
    ::send(kGroup, question, u32(about)...);
  }
  /// Covers the screen until the answer, which `AllianceInfoDataManage` ends.
  template <class... Numbers>
  bool ask(AllianceQuestion question, Numbers... about) {
    return ::ask(kGroup, question, u32(about)...);
  }
  void GetAIDofAName(const std::string& name);
  /// Covers the screen until the answer.
  template <class... Fields>
  bool operate(AllianceOperation::Type operation, const Fields&... fields) {
    return ::ask(kGroup, actionOf(operation), fields...);
  }

 private:
  static constexpr int kGroup = 0x100c;
  static u16 actionOf(AllianceOperation::Type operation);

  void GetAIDOfPlayerBack(CommandMessage* message);
  void GetAInfoBack(CommandMessage* message);
  void GetARankBack(CommandMessage* message);
  void GetARankListBack(CommandMessage* message);
  void GetAMembersBack(CommandMessage* message);
  void GetAppListOfAllianceBack(CommandMessage* message);
  void GetAppOfPlayerBack(CommandMessage* message);
  void GetInviteListOfAllianceBack(CommandMessage* message);
  void GetAIDInviteThePlayerBack(CommandMessage* message);
  void GetAIDofANameBack(CommandMessage* message);
  void GetAMemberStateOfPlayerBack(CommandMessage* message);
  void GetARankStateBack(CommandMessage* message);
  void WarInfoBack(CommandMessage* message);
  void GetAllianceAppealInfoBack(CommandMessage* message);
  void AllianceDrawBack(CommandMessage* message);
  /// False when it is none.
  bool hearNotice(CommandMessage* message);
  void hearOperation(CommandMessage* message);
};
