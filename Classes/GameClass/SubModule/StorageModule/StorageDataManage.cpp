#include "GameClass/SubModule/StorageModule/StorageDataManage.h"

#include <algorithm>

using eng::Ref;

void StorageDataManage::AddGood(int id, int count) {
  goods_[id] += count;
}

void StorageDataManage::UseGood(int id, int count) {
  const auto held = goods_.find(id);
  if (held != goods_.end() && (held->second -= count) <= 0) goods_.erase(held);
}

int StorageDataManage::GetGoodCount(int id) const {
  const int* count = find(goods_, id);
  return count ? *count : 0;
}

std::vector<int> StorageDataManage::GetGoodListFromClass(PropType type) const {
  constexpr int kGemClass = 1;
  std::vector<int> ids;
  for (const auto& [id, count] : goods_) {
    int itemClass, sub;
    if (SplitPropertyID(id, itemClass, sub) && (itemClass == kGemClass) == (type == PropGem))
      ids.push_back(id);
  }
  return ids;
}

EquipInfo* StorageDataManage::GetEquiqInfo(int index) const {
  return index >= 0 && index < GetAllEquipCount() ? equipment_[index].get() : nullptr;
}

EquipInfo* StorageDataManage::GetEquipInfoInStorage(const Equipment& piece) const {
  const auto found = std::find_if(equipment_.begin(), equipment_.end(),
                                  [&](const Ref<EquipInfo>& held) { return *held == piece; });
  return found == equipment_.end() ? nullptr : found->get();
}

void StorageDataManage::RemoveEquip(const Equipment& piece) {
  const EquipInfo* held = GetEquipInfoInStorage(piece);
  std::erase_if(equipment_, [&](const Ref<EquipInfo>& it) { return it == held; });
}

void StorageDataManage::LevelUpEquip(const Equipment& piece) {
  constexpr int kTopLevel = 10;
  EquipInfo* held = GetEquipInfoInStorage(piece);
  if (held && held->level < kTopLevel) ++held->level;
}

std::vector<EquipInfo*> StorageDataManage::GetEquipByClass(int slot) const {
  std::vector<EquipInfo*> pieces;
  for (EquipInfo* piece : equipment_) {
    int quality, itsSlot;
    if (SplitEquitmentID(piece->id, quality, itsSlot) && itsSlot == slot) pieces.push_back(piece);
  }
  return pieces;
}

std::map<int, EquipInfo*> StorageDataManage::GetLordEquipList() const {
  std::map<int, EquipInfo*> worn;
  for (EquipInfo* piece : equipment_)
    if (piece->owner != 0) worn.emplace(piece->slot, piece);
  return worn;
}

std::vector<EquipInfo*> StorageDataManage::GetEquipNotOnLord() const {
  std::vector<EquipInfo*> pieces;
  for (EquipInfo* piece : equipment_)
    if (piece->owner == 0) pieces.push_back(piece);
  return pieces;
}

int StorageDataManage::getAllStorageCount() const {
  return int(goods_.size() + equipment_.size() - GetEquipNotOnLord().size());
}

bool StorageDataManage::isStorageWillFull(int id, int count) const {
  if (!hasRoomForEquip(id, count)) return true;
  if (id > 10000) return !goods_.contains(id) && isStorageFull();
  return id > 6000 && id < 10000 && kSlots - getAllStorageCount() < count;
}

void StorageDataManage::clearData() {
  equipment_.clear();
  goods_.clear();
}
