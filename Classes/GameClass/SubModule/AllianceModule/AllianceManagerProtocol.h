#pragma once

#include <map>
#include <string>

/// What a screen hears of the alliances; the maps hold the codes below.
class AllianceManagerProtocol {
 public:
  using Codes = std::map<std::string, int>;

  /// "AllianceDataTypeKey": an `AllianceData` has come.
  virtual void aDataRetrieved(Codes& codes) {}
  /// An `AllianceOperation` is answered: its type, the result (1: done) and the server's reason
  /// (`AllianceRules::Refusal`).
  virtual void aOperationDone(Codes& codes) {}
  /// "AllianceServerTypeKey": an `AllianceNotice`, for the standing listener.
  virtual void aNotification(Codes& codes) {}

 protected:
  ~AllianceManagerProtocol() = default;
};

inline const std::string kAllianceDataType = "AllianceDataTypeKey";
inline const std::string kAllianceOperationType = "AllianceOperationTypeKey";
inline const std::string kAllianceOperationResult = "AllianceOperationRetCodeKey";
inline const std::string kAllianceOperationError = "AllianceOperationErrorCodeKey";
inline const std::string kAllianceNoticeType = "AllianceServerTypeKey";

enum AllianceData {
  AllianceOwn = 1,
  AllianceApplications = 2,
  AllianceAppliedTo = 3,
  AllianceInvitations = 4,
  AllianceInvitedBy = 5,
  AllianceRanking = 6,
  AllianceOfPlayer = 7,
  AllianceOwnState = 8,
  AllianceByName = 9,
  AllianceRankCount = 10,
  AllianceHelpRequests = 11,
  AllianceWar = 12,
};

namespace AllianceOperation {
enum Type {
  Create = 1,
  HandOver = 2,
  Appoint = 3,
  Demote = 4,
  Approve = 5,
  Reject = 6,
  Expel = 7,
  AcceptInvitation = 8,
  RefuseInvitation = 9,
  Apply = 10,
  Invite = 11,
  Leave = 12,
  Resign = 13,
  CancelInvitation = 14,
  WithdrawApplication = 15,
  Upgrade = 16,
  ChangeIntroduction = 17,
  ChangeNotice = 18,
  Contribute = 19,
  TakeWelfare = 20,
  Dismiss = 21,
  AskForHelp = 22,
  Draw,  ///< answered by `AllianceDraw`
};
}

enum AllianceNotice {
  AllianceJoined = 1,    ///< the player's application was approved
  AllianceExpelled = 5,  ///< the player was removed
};
