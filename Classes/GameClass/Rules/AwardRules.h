#pragma once

#include <algorithm>

/// What game and server both reckon of the awards.
namespace AwardRules {

/// Of the daily draw, after so many days of logins without a break and so many draws today.
constexpr int drawsLeft(int loginDays, int drawn) {
  return std::max(std::min(loginDays, 3) - drawn, 0);
}

}  // namespace AwardRules
