#pragma once

#include <map>
#include <string>

/// What a screen hears of the alliances; the maps hold the codes below.
class AllianceManagerProtocol {
 public:
  using Codes = std::map<std::string, int>;

  /// "AllianceDataTypeKey": an `AllianceData` has come.
  virtual void aDataRetrieved(Codes& codes) {}
  virtual void aOperationDone(Codes& codes) {}
  virtual void aNotification(Codes& codes) {}

 protected:
  ~AllianceManagerProtocol() = default;
};

inline const std::string kAllianceDataType = "AllianceDataTypeKey";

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
