#pragma once

#include <vector>

#include "GameClass/DefineModule/BaseManager.h"

/// A slot or an id, and how many.
struct Single {
  int id = 0;
  int value = 0;
  bool operator==(const Single&) const = default;
};

/// One fight on a floor of the tower.
struct CChallengeResultData {
  int floor = 0;
  bool result = true;
  std::vector<Single> sent, lost;  ///< by the armies' slots
  std::vector<Single> rewards;
  bool operator==(const CChallengeResultData&) const = default;
};

/// The tower, whose floors the player fights for, as the server told it last. No screen shows it yet.
class ChallengeDataModule : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::Challenge;
  ChallengeDataModule() : BaseManager(kModuleID) {}

  struct Attempts {
    int used = 0, most = 0;
  };
  Attempts free, paidByItems;  ///< of today
  int mostChallenges = 50;
  int highestFloor = 1, floor = 1;
  bool automatic = false;
  int lastTime = 0;
  std::vector<Single> deployed, left;         ///< armies before and after a fight
  std::vector<CChallengeResultData> results;  ///< the newest first
};
