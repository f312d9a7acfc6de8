#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"

#include <algorithm>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"

void MilitaryAffairsManager::initModule() {
  SetModuleProperty(OperateSet, Property::ArmyAttack, 0);
  SetModuleProperty(OperateSet, Property::ArmyDefence, 0);
}

void MilitaryAffairsManager::clearData() {
  for (ArmyRules::Troops& troops : troops_) troops.clear();
  clearBaseData();
}

void MilitaryAffairsManager::AddArmsPower(int soldier, int value, ArmsType type, OperateType operation) {
  const auto [entry, inserted] = troops_[type].try_emplace(soldier, value);
  if (inserted) return;
  entry->second = std::max(operation == OperateAdd ? entry->second + value : value, 0);
}

void MilitaryAffairsManager::SendOut(const ArmyRules::ByClass& army) {
  for (size_t i = 0; i < army.size(); ++i) {
    const int soldier = Property::FirstSoldier + int(i);
    AddArmsPower(soldier, -army[i], ArmsAtHome, OperateAdd);
    const int left = GetArmsCountByClass(soldier, ArmsAtHome);
    if (GetArmsCountByClass(soldier, ArmsOnWall) > left) AddArmsPower(soldier, left, ArmsOnWall, OperateSet);
  }
}

int MilitaryAffairsManager::GetArmsCountByClass(int soldier, ArmsType type) const {
  const int* count = find(troops_[type], soldier);
  return count ? *count : 0;
}

int MilitaryAffairsManager::GetCurArmClassLevel(int soldier) const {
  return playerData<PlayerSceneData>()->GetTechnicInfoLevel({soldier, ArmyRules::kSoldierResearch});
}

int MilitaryAffairsManager::GetBaseArmsPower(int soldier, int property) const {
  return GetBaseArmsPowerByLevel(soldier, GetCurArmClassLevel(soldier), property);
}

int MilitaryAffairsManager::GetBaseArmsPowerByLevel(int soldier, int level, int property) const {
  return localData<LocalMilitaryData>()->GetSingleProperty({soldier, level}, property);
}

int MilitaryAffairsManager::GetPeoplePower(int property) const {
  return lordValue(property);
}

void MilitaryAffairsManager::ComsumeStuff(int magicka) {
  playerData<PlayerSceneData>()->SetModuleProperty(OperateAdd, Property::Magicka, -magicka);
}

ArmyRules::Owner MilitaryAffairsManager::owner() const {
  ArmyRules::Owner owner{
      {}, playerData<LordDataManage>()->GetModuleDoubleProList(), GetModuleDoubleProList()};
  for (int soldier = Property::FirstSoldier; soldier <= Property::LastSoldier; ++soldier)
    owner.levels[soldier] = GetCurArmClassLevel(soldier);
  return owner;
}
