#pragma once

#include <cstdint>
#include <string>
#include <vector>

/// What a quest asks for. `kind` says what is measured; `id` and `subID` say of what.
struct Target {
  int kind = 0;
  int id = 0;
  int subID = 0;
  int amount = 0;

  /// Whether an event takes it, where it takes anything.
  bool isOffering() const { return id / 1000 == 26; }
};

struct Prize {
  int type = 0;
  /// A property or goods id.
  int id = 0;
  int count = 0;
};

/// A growth quest.
struct Quest {
  int id = 0;
  std::string name;
  int type = 0;
  int group = 0;
  std::vector<Target> targets;
  std::vector<Prize> prizes;
};

struct EventQuest {
  int id = 0;
  std::string name;
  /// "%Y-%m-%d %H:%M:%S"
  std::string start;
  std::string end;
  std::vector<Target> targets;
  std::vector<Prize> prizes;
  /// On claiming, 0 takes the goods of its targets and pays, 1 only pays.
  int consumeMode = 0;

  bool takesGoods() const { return consumeMode == 0; }
  bool pays() const { return consumeMode == 0 || consumeMode == 1; }
};

/// A quest on which the lord is away for a while.
struct MonarchQuest {
  int id = 0;
  std::string name;
  int16_t lordLevel = 0;
  /// Action points that it takes.
  int16_t actionCost = 0;
  /// Seconds.
  int duration = 0;
  int coolDown = 0;
  std::vector<Prize> prizes;
};
