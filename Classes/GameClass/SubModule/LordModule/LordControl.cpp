#include "GameClass/SubModule/LordModule/LordControl.h"

#include <utility>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"

void LordControl::updateModule(float dt) {
  if (auto* lord = playerData<LordDataManage>()) lord->Update(dt);
}

EquipInfo* LordControl::GetEquipInfoByPosOnLord(int slot) const {
  const auto worn = playerData<StorageDataManage>()->GetLordEquipList();
  const auto piece = worn.find(slot);
  return piece == worn.end() ? nullptr : piece->second;
}

void LordControl::AddEquipInfo(int slot, EquipInfo* piece) {
  EquipInfo* replaced = GetEquipInfoByPosOnLord(slot);
  playerData<LordDataManage>()->AddEquipInfo(*piece, replaced);
  if (replaced) replaced->owner = replaced->slot = 0;
  piece->owner = GeneralDataManage::sharedInstance()->GetPlayID();
  piece->slot = slot;
}

bool LordControl::RemoveEquipInfo(int slot) {
  EquipInfo* piece = GetEquipInfoByPosOnLord(slot);
  if (!piece) return false;
  playerData<LordDataManage>()->RemoveEquipInfo(*piece);
  piece->owner = piece->slot = 0;
  return true;
}
