#pragma once

#include <cstddef>

/// Who may do what in an alliance, for the game and the server alike.
namespace AllianceRules {

enum Position { Outside = 0, Member = 1, Manager = 2, President = 3 };

/// Why the server refuses an operation; a screen that knows the reason has a text for it.
enum Refusal {
  NotAllowed = 1,
  Dissolved = 2,
  NameTaken = 3,
  CantFound = 5,
  HasAlliance = 7,
  HasApplied = 8,
  IsInvited = 9,
  IsFull = 13,
  ArmiesAway = 14,  ///< with allies, or theirs here
  LeftToday = 15,   ///< less than a day ago
};

constexpr size_t kMostManagers = 2, kMostInvitations = 10;
// Texts, in bytes
constexpr size_t kShortestName = 6, kLongestName = 24, kLongestText = 255;
constexpr int kWaitAfterLeaving = 24 * 3600;
/// What a draw of the lottery asks for.
constexpr int kDrawLevel = 1;

/// Applications, invitations, the introduction and the notice.
constexpr bool mayRecruit(Position own) {
  return own >= Manager;
}
constexpr bool mayExpel(Position own, Position other) {
  return own >= Manager && other == Member;
}
/// To hand the alliance over, and to appoint, demote or expel.
constexpr bool mayOperate(Position own, Position other) {
  return mayExpel(own, other) || (own == President && other == Manager);
}

}  // namespace AllianceRules
