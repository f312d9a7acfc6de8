#pragma once

#include <string>
#include <vector>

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
};

struct AllianceMember {
  unsigned player = 0;
  int points = 0;       ///< contributed and not yet spent
  int contributed = 0;  ///< in all
};

struct AllianceMembers {
  AllianceMember leader;  ///< the president, who stands in neither list
  std::vector<AllianceMember> managers, members;
};

/// The player's own alliance.
struct AllianceInfo : AllianceBasicInfo, AllianceMembers {};

/// The player in his alliance.
struct AMemberState {
  int points = 0;
  unsigned daily = 0;  ///< 6: today's welfare is collected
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
};
