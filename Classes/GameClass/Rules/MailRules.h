#pragma once

#include <cstddef>

namespace MailRules {
constexpr size_t kLongestSubject = 32, kLongestContent = 512;  // bytes
}

/// What the system writes about. The texts are in "Mail.plist", under these numbers.
namespace MessageType {
enum : int {
  Gift = 100,
  FriendRequest = 101,
  Greeting = 102,
  GroupBuy = 130,
  WarDeclared = 200,
  MarchBegun = 201,
  OwnAttack = 202,
  Attacked = 203,
  Helped = 204,
  Exiled = 205,
  SpyReport = 206,
  Scouted = 207,
  OwnChallenge = 208,  ///< in the arena
  Challenged = 209,
  TurnedBack = 210,  ///< an army that found no enemy
  QuestDone = 400,
};
}
