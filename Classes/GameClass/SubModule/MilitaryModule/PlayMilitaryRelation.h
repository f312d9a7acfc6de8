#pragma once

#include <map>
#include <string>
#include <vector>

#include "GameClass/DefineModule/BaseDataProperty.h"
#include "GameDate.h"

/// The time that a declaration or a war still runs.
class CBattleTimeClass {
 public:
  static constexpr int kDeclaration = 180;
  static constexpr int kWar = 48 * 3600;

  CBattleTimeClass(GameDate begin, int span);

  /// One second.
  void update();
  bool GetState() const { return left_ == 0; }  ///< over
  int GetLeftTime() const { return left_; }
  std::string GetBeginTime() const { return begin_.text(); }

 private:
  GameDate begin_;
  int left_;
};

/// With whom the player is at war, and whom he remembers. A declared war begins by itself.
///
/// Lists are read by an index: players in the order of their ids, or as they were added. What isn't there is
/// 0, null or false.
class PlayMilitaryRelation : public BaseDataProperty {
 public:
  static constexpr int kModuleID = ModuleID::MilitaryRelation;
  PlayMilitaryRelation() : BaseDataProperty(kModuleID) {}

  // Wars that the player has declared. The first timer of a player stays.

  void InitBeginBattleTimeFromDB(int id, CBattleTimeClass timer) { declared_.try_emplace(id, timer); }
  /// False when it was declared already.
  bool AddBeginBattle(int id) { return begin(declared_, id, CBattleTimeClass::kDeclaration); }
  void DeleteFromBeginBattle(int id) { declared_.erase(id); }
  void ClearBeginBattleList() { declared_.clear(); }
  bool CheckPlayInBeginBattle(int id) const { return declared_.count(id) > 0; }
  int GetBeginBattleCount() const { return int(declared_.size()); }
  const CBattleTimeClass* GetBeginBattleTimeClassFromIndex(int index, int& id) const;
  const CBattleTimeClass* GetBeginBattleTimeClassFromPlayID(int id) const;

  // Wars that have begun.

  void InitBattleTimeFromDB(int id, CBattleTimeClass timer) { wars_.try_emplace(id, timer); }
  void AddBattle(int id) { begin(wars_, id, CBattleTimeClass::kWar); }
  void DeleteFromBattle(int id) { wars_.erase(id); }
  void ClearBattleList() { wars_.clear(); }
  bool CheckPlayInBattle(int id) const { return wars_.count(id) > 0; }
  int GetBattleCount() const { return int(wars_.size()); }
  const CBattleTimeClass* GetBattleTimeClassFromIndex(int index, int& id) const;
  const CBattleTimeClass* GetBattleTimeClassFromPlayID(int id) const;

  // Who has declared war on the player.

  void AddPassivityBattle(int id) { passive_.push_back(id); }
  void DeletePassivityBattle(int id) { remove(passive_, id); }
  void ClearAllPassivityBattle() { passive_.clear(); }
  bool CheckPassivityBattle(int id) const { return contains(passive_, id); }
  int GetPassivityBattleCount() const { return int(passive_.size()); }
  int GetPassivityBattlePlayID(int index) const { return at(passive_, index); }

  // Bookmarked players.

  static constexpr int kMostBookmarks = 50;
  void AddCollectionPlayer(int id) { collected_.push_back(id); }
  void DeleteCollection(int id) { remove(collected_, id); }
  void ClearCollectionList() { collected_.clear(); }
  bool checkPlayInCollection(int id) const { return contains(collected_, id); }
  int GetCollectionPlayerCount() const { return int(collected_.size()); }
  int GetCollectionPlayID(int index) const { return at(collected_, index); }

  // Enemies, each with a value.

  /// Adds to the value of one who is known.
  void AddEnemyPlayer(int id, int value) { enemies_[id] += value; }
  void DeleteEnemyInfo(int id) { enemies_.erase(id); }
  void ClearEnemyList() { enemies_.clear(); }
  int GetEnemyPlayerCount() const { return int(enemies_.size()); }
  bool GetEnemyPlayID(int index, int& id, int& value) const;
  bool GetEnemyInfoFromPlayID(int id, int& value) const;

  // Those whose public record is still to be asked for.

  std::vector<int> GetBattleNotInitPlayerInfoList() const;
  std::vector<int> GetUninitPlayerInfoCollectPlayer() const;
  std::vector<int> GetUninitPlayerInfoEnemyPlayer() const;

  /// Both kinds of wars.
  void ClearAllData();
  void updateModule(float dt) override;

 private:
  using Wars = std::map<int, CBattleTimeClass>;

  static bool begin(Wars& wars, int id, int span);
  static bool contains(const std::vector<int>& players, int id);
  static void remove(std::vector<int>& players, int id);
  static int at(const std::vector<int>& players, int index);

  Wars declared_, wars_;
  std::vector<int> passive_, collected_;
  std::map<int, int> enemies_;
};
