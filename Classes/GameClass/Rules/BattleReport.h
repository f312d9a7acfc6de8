#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "GameClass/Rules/ArmyRules.h"

class CommandMessage;

struct PrizeGoodStruct {
  int type = 0;  ///< `PrizeKind`
  int id = 0;
  int count = 0;
};

/// How a battle ended for one side.
struct CBattleResult {
  int playerID = 0;  ///< or a monster's id
  bool attacker = false;
  bool won = false;
  ArmyRules::ByClass counts{}, losses{};
  std::array<int, 3> defencesLost{};  ///< from `Property::Traps` on
  int wallBefore = 0, wallAfter = 0;
  int magicka = 0, gold = 0;  ///< what the attacker took
  int experience = 0;         ///< won
  int gloryLost = 0;
  std::vector<PrizeGoodStruct> prizes = {};
};

/// A battle and its sides.
struct BattleReport {
  int target = 0;  ///< of the attacker's march
  std::string begin;
  CBattleResult attacker = {}, defender = {};
  std::vector<CBattleResult> allies = {};  ///< whose armies defended too
};

/// The body of the server's battle result.
void write(CommandMessage& message, const BattleReport& report);
BattleReport readBattleReport(CommandMessage* message);

/// The same report for a mail: fields with commas between them.
std::string writeBattleReport(const BattleReport& report);
/// Nothing when fields are missing.
std::optional<BattleReport> readBattleReport(const std::vector<std::string>& fields);
