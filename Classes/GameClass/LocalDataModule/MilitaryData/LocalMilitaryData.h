#pragma once

#include "GameClass/DefineModule/BaseManager.h"
#include "GameClass/LocalDataModule/LocalTable.h"
#include "GameClass/LocalDataModule/MilitaryData/ArmyDataClass.h"

/// Soldiers by {class, class level}, wall defences by {defence, 0}, how classes stand against each other, and
/// the monsters.
class LocalMilitaryData : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::MilitaryAffairs;
  LocalMilitaryData() : BaseManager(kModuleID) {}

  /// 0 when absent.
  int GetSingleProperty(const BuildKey& key, int property) const {
    return valueOrLog(values_, key, property);
  }
  /// Null when absent.
  const PropertyMap* GetProperty(const BuildKey& key) const { return rowOrLog(values_, key, key.id); }

  /// By {class, 0}: the factor against each class.
  const PropertyMap* getConteraction(const BuildKey& key) const { return rowOrLog(factors_, key, key.id); }
  int getSingleConteraction(const BuildKey& key, int classID) const {
    return valueOrLog(factors_, key, classID);
  }

  /// Null when the id is no monster's; then it is a player's.
  const ArmyDataClass* GetArmyDataFromID(int monsterID) const { return find(monsters_, monsterID); }
  /// Adds the monsters of a type (0 ordinary, 1 elite) in ascending id order.
  void GetArmyListFromType(int type, std::vector<const ArmyDataClass*>& monsters) const;

  // The first row with a key stays.
  void AddProperty(const BuildKey& key, PropertyMap values);
  void addConteraction(const BuildKey& key, PropertyMap factors);
  void AddArmyDataToList(int monsterID, ArmyDataClass monster) {
    monsters_.try_emplace(monsterID, std::move(monster));
  }
  void DeleteArmyData() { monsters_.clear(); }

 private:
  std::map<BuildKey, PropertyMap> values_;
  std::map<BuildKey, PropertyMap> factors_;
  std::map<int, ArmyDataClass> monsters_;
};
