#pragma once

#include "GameClass/DefineModule/BaseDataProperty.h"
#include "GameClass/Rules/ArmyRules.h"

enum ArmsType { ArmsAtHome = 0, ArmsOnWall = 1 };

/// The player's soldiers by class. Those on the wall are counted at home too.
class MilitaryAffairsManager : public BaseDataProperty {
 public:
  static constexpr int kModuleID = ModuleID::MilitaryAffairs;
  MilitaryAffairsManager() : BaseDataProperty(kModuleID) {}

  void initModule() override;
  void clearData() override;

  /// For the load: a class's first count stays.
  void InitPlayerArms(int soldier, int count, ArmsType type) { troops_[type].try_emplace(soldier, count); }
  /// Adds or sets. A class that was absent gets the value as given, any other not less than 0.
  void AddArmsPower(int soldier, int value, ArmsType type, OperateType operation);
  /// An army leaves the city; the wall keeps as many as are left.
  void SendOut(const ArmyRules::ByClass& army);
  int GetArmsCountByClass(int soldier, ArmsType type) const;
  int GetArmsCountByType(ArmsType type) const { return ArmyRules::count(troops_[type]); }
  const ArmyRules::Troops& getArmyList() const { return troops_[ArmsAtHome]; }

  /// The researched level, 0 = none.
  int GetCurArmClassLevel(int soldier) const;
  // A soldier's value of the static table, at the researched or a given level.
  int GetBaseArmsPower(int soldier, int property) const;
  int GetBaseArmsPowerByLevel(int soldier, int level, int property) const;
  /// What the lord adds to it.
  int GetPeoplePower(int property) const;
  /// All of it together.
  int AllPowerTogether(int property, int soldier) const {
    return ArmyRules::soldierValue(owner(), soldier, property);
  }
  ArmyRules::Totals GetChooseArmsPower(const ArmyRules::Troops& chosen) const {
    return ArmyRules::totals(owner(), chosen);
  }
  ArmyRules::Totals GetCurArmsPower() const { return GetChooseArmsPower(getArmyList()); }

  void ComsumeStuff(int magicka);

 private:
  ArmyRules::Owner owner() const;

  ArmyRules::Troops troops_[2];
};
