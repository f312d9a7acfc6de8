#pragma once

#include <map>
#include <vector>

#include "GameClass/DefineModule/BaseDataProperty.h"
#include "GameClass/LocalDataModule/EquipData/LocalEquipData.h"
#include "GameClass/Rules/GoodsRules.h"
#include "GameClass/SubModule/StorageModule/EquipInfo.h"

/// What the player owns besides resources: goods by their number, and every piece of equipment, worn or not.
class StorageDataManage : public BaseDataProperty {
 public:
  static constexpr int kModuleID = ModuleID::Storage;
  static constexpr int kSlots = 200;
  StorageDataManage() : BaseDataProperty(kModuleID) {}

  void AddGood(int id, int count);
  void UseGood(int id, int count);
  /// 0 when absent.
  int GetGoodCount(int id) const;
  const std::map<int, int>& GetAllStorageGoods() const { return goods_; }
  /// Gems, or with another type everything else, in ascending order.
  std::vector<int> GetGoodListFromClass(PropType type) const;

  int GetAllEquipCount() const { return int(equipment_.size()); }
  /// Null when there are fewer.
  EquipInfo* GetEquiqInfo(int index) const;
  /// In the order in which they came.
  const std::vector<eng::Ref<EquipInfo>>& GetAllEquip() const { return equipment_; }
  /// The first piece that is equal, or null.
  EquipInfo* GetEquipInfoInStorage(const Equipment& piece) const;
  /// A new piece, which lies in the bag.
  void AddEquipFromID(int id) { AddEquipFromNPC(new EquipInfo(id, 0, 0, 0)); }
  void AddEquipFromNPC(eng::Ref<EquipInfo> piece) { equipment_.push_back(std::move(piece)); }
  /// False for equipment that the server wouldn't keep.
  bool hasRoomForEquip(int id, int count = 1) const { return GoodsRules::fits(id, count, equipment_.size()); }
  void RemoveEquip(const Equipment& piece);
  void LevelUpEquip(const Equipment& piece);
  /// The pieces for one of the lord's slots, worn ones included.
  std::vector<EquipInfo*> GetEquipByClass(int slot) const;
  /// What the lord wears, by slot.
  std::map<int, EquipInfo*> GetLordEquipList() const;
  std::vector<EquipInfo*> GetEquipNotOnLord() const;

  /// The slots that are taken: one for each kind of goods and for each piece that is worn.
  int getAllStorageCount() const;
  bool isStorageFull() const { return getAllStorageCount() >= kSlots; }
  /// Whether so many of an id would find no room.
  bool isStorageWillFull(int id, int count) const;

  void clearData() override;

 private:
  std::map<int, int> goods_;
  std::vector<eng::Ref<EquipInfo>> equipment_;
};
