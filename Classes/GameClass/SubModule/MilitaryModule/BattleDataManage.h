#pragma once

#include <vector>

#include "GameClass/DefineModule/BaseDataProperty.h"
#include "GameClass/Rules/BattleInfo.h"

/// The armies on the move: the player's own marches, the attacks on him, and the allied armies in his city.
/// The server's word counts; between its messages they move on by themselves. A record is valid until its
/// list changes; what isn't there is null.
class BattleDataManage : public BaseDataProperty {
 public:
  static constexpr int kModuleID = ModuleID::Battle;
  BattleDataManage() : BaseDataProperty(kModuleID) {}

  // Own marches

  void AddNewBattleFromDB(BattleInfo march) { own_.push_back(std::move(march)); }
  void ClearBattleList() { own_.clear(); }
  int GetBattleCount() const { return int(own_.size()); }
  BattleInfo* GetBattleInfo(int index) { return at(own_, index); }
  /// The army that supports the player's ally.
  BattleInfo* GetAllySupportBattle(int ally);
  void RecallCaipaigner(int target, const GameDate& begin);
  /// The march has won and turns home at its arrival.
  void SetBattleBack(int target, const GameDate& begin);
  /// For an ally, whatever the time.
  void DeleteBattle(int target, const GameDate& begin);
  std::vector<int> GetBattleNotInitPlayerInfoList() const { return others(own_); }

  // Attacks on the player

  void AddNewPassiveBattleFromDB(BattleInfo attack) { passive_.push_back(std::move(attack)); }
  void ClearPassiveList() { passive_.clear(); }
  int GetPassiveBattleCount() const { return int(passive_.size()); }
  BattleInfo* GetGetPassiveBattleInfo(int index) { return at(passive_, index); }
  void DeletePassiveBattle(int attacker, const GameDate& begin);
  std::vector<int> GetPassiveBattleNotInitPlayerInfoList() const { return others(passive_); }

  // Allied armies in the player's city

  void AddAllyDispatchFromDB(BattleInfo army) { allies_.push_back(std::move(army)); }
  void ClearAllyDispatchList() { allies_.clear(); }
  int GetAllyBattleCount() const { return int(allies_.size()); }
  BattleInfo* GetAllyBattleInfo(int index) { return at(allies_, index); }
  void RemoveAllyDispatch(int ally);
  void SetAllyGarrison(int ally, const GameDate& begin, int state);
  void SetAllyGarrisonArmyCount(int ally, const ArmyRules::ByClass& counts);

  void updateModule(float dt) override;

 private:
  using Battles = std::vector<BattleInfo>;
  static BattleInfo* at(Battles& battles, int index);
  static std::vector<int> others(const Battles& battles);

  Battles own_, passive_, allies_;
};
