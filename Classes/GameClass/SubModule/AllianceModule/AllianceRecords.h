#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "GameClass/Rules/AllianceRules.h"

/// What everybody may know of an alliance. Without one the id is 0.
struct AllianceBasicInfo {
  unsigned id = 0;
  unsigned president = 0;
  std::string name;
  int memberCount = 0;  ///< with the president
  std::string introduction, notice;
  int level = 0;
  int construction = 0;
  int rank = 0;  ///< 1: the first

  bool operator==(const AllianceBasicInfo&) const = default;
};

struct AllianceMember {
  unsigned player = 0;
  int points = 0;       ///< contributed and not yet spent
  int contributed = 0;  ///< in all

  bool operator==(const AllianceMember&) const = default;
};

struct AllianceMembers {
  AllianceMember leader;  ///< the president, who stands in neither list
  std::vector<AllianceMember> managers, members;
};

/// The player's own alliance.
struct AllianceInfo : AllianceBasicInfo, AllianceMembers {
  AllianceRules::Position positionOf(unsigned player) const {
    const auto has = [player](const std::vector<AllianceMember>& list) {
      return std::ranges::find(list, player, &AllianceMember::player) != list.end();
    };
    if (id == 0) return AllianceRules::Outside;
    if (player == president) return AllianceRules::President;
    if (has(managers)) return AllianceRules::Manager;
    return has(members) ? AllianceRules::Member : AllianceRules::Outside;
  }
};

/// The player in his alliance.
struct AMemberState {
  static constexpr unsigned kCollected = 6;
  int points = 0;
  unsigned daily = 0;  ///< `kCollected`: today's welfare is
};

struct ARankState {
  unsigned count = 0;  ///< of the alliances in the ranking
};

struct AWarInfo {
  unsigned points = 0, attack = 0, defence = 0;
};

/// A member who asks for help.
struct ATroopDispatch {
  unsigned player = 0;
  std::string time;  ///< of the request
  int armies = 0;    ///< that help him already
  bool operator==(const ATroopDispatch&) const = default;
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
  Draw = 23,
};
}

enum AllianceNotice {
  AllianceJoined = 1,    ///< the player's application was approved
  AllianceExpelled = 5,  ///< the player was removed
};

/// What the server says to an operation.
struct AllianceAnswer {
  bool done = false;
  int error = 0;
  unsigned player = 0;       ///< who asked; of an invitation, who is invited
  unsigned target = 0;       ///< on whom a president or manager acts
  unsigned alliance = 0;     ///< 0 where the refusal doesn't name it
  int gold = 0;              ///< contributed
  int level = 0, prize = 0;  ///< of a draw
};
