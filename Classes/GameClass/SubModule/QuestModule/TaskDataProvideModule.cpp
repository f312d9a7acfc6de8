#include "GameClass/SubModule/QuestModule/TaskDataProvideModule.h"

#include <algorithm>
#include <cstdlib>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/Rules/GoodsRules.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"

/// Where a payable stock is kept; null for what can't be paid.
static BaseDataProperty* storeOf(int property) {
  switch (property) {
    case Property::Magicka:
    case Property::Gold:
    case Property::Diamonds:
      return playerData<PlayerSceneData>();
    case Property::ActionPoints:
      return playerData<LordDataManage>();
    default:
      return nullptr;
  }
}

bool TaskDataProvideModule::UseResource(int property, int amount) {
  const double price = std::abs(double(amount));
  BaseDataProperty* store = storeOf(property);
  const bool enough = store && store->GetModuleProperty(property) >= price;
  if (enough) store->SetModuleProperty(OperateAdd, property, -price);
  return enough;
}

float TaskDataProvideModule::GetResourceCount(int property) const {
  return float(playerData<PlayerSceneData>()->GetModuleProperty(property));
}

void TaskDataProvideModule::ObtainResource(int property, int amount) {
  auto* city = playerData<PlayerSceneData>();
  auto* lord = playerData<LordDataManage>();
  switch (property) {
    case Property::Magicka:
    case Property::Gold:
      city->SetModuleProperty(OperateAdd, property,
                              std::min(amount, GetStorageCapacity() - cityValue(property)));
      break;
    case Property::Diamonds:
      city->SetModuleProperty(OperateAdd, property, amount);
      break;
    case Property::Experience:
      lord->SetModuleProperty(OperateAdd, property, amount);
      break;
    case Property::PeeragePoints:
      lord->SetModuleProperty(OperateAdd, property, amount);
      lord->ResetPeerageData();
      break;
    default:
      playerData<StorageDataManage>()->AddGood(property, amount);
  }
}

void TaskDataProvideModule::ObtainEquip(int equipID) {
  playerData<StorageDataManage>()->AddEquipFromID(equipID);
}

void TaskDataProvideModule::Obtain(int id, int count) {
  if (!GoodsRules::isEquipment(id)) return ObtainResource(id, count);
  for (; count > 0 && playerData<StorageDataManage>()->hasRoomForEquip(id); --count) ObtainEquip(id);
}

int TaskDataProvideModule::GetStorageCapacity() const {
  return cityValue(Property::StorageCap);
}

float TaskDataProvideModule::GetPropertyValue(int kind, int id, int subID) const {
  const auto* city = playerData<PlayerSceneData>();
  const auto* army = playerData<MilitaryAffairsManager>();
  switch (kind) {
    case 0:
      for (const BaseDataProperty* store :
           std::initializer_list<const BaseDataProperty*>{city, playerData<LordDataManage>(), army})
        if (const double value = store->GetModuleProperty(id)) return float(value);
      return 0;
    case 1:
      return float(playerData<StorageDataManage>()->GetGoodCount(id));
    case 2:
      return float(city->GetBuildMaxLevelOrCount(id, MaxLevel));
    case 3:
      return float(city->GetBuildMaxLevelOrCount(id, MaxCount));
    case 4:
      return float(city->GetTechnicInfoLevel({id, subID}));
    case 5:
      if (subID != 0) return city->CheckBuildTime(TimeTechnic, id, subID);
      return city->CheckBuildTime(TimeBuilding, id) || city->CheckBuildTime(TimeWallDefence, id);
    case 6:
    case 9:
      return float(city->GetModuleProperty(id));
    case 7:
      return float(city->GetAppointBCount(id, subID));
    case 8:
      return float(army->GetArmsCountByClass(id, subID == 0 ? ArmsAtHome : ArmsOnWall));
    default:
      return 0;
  }
}
