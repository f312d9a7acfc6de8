#pragma once

#include <list>
#include <map>

#include "GameClass/DefineModule/BaseDataProperty.h"
#include "GameClass/SubModule/StorageModule/EquipInfo.h"

/// What the player owns besides resources, worn pieces included.
class StorageDataManage : public BaseDataProperty {
 public:
  static constexpr int kModuleID = ModuleID::Storage;
  StorageDataManage() : BaseDataProperty(kModuleID) {}

  void AddEquipFromNPC(const EquipInfo& piece) { equipment_.push_back(piece); }
  /// The pieces that the lord wears, by slot. They are valid until the bag changes.
  std::map<int, const EquipInfo*> GetLordEquipList() const {
    std::map<int, const EquipInfo*> worn;
    for (const EquipInfo& piece : equipment_)
      if (piece.owner != 0) worn.emplace(piece.slot, &piece);
    return worn;
  }
  void clearData() override { equipment_.clear(); }

 private:
  std::list<EquipInfo> equipment_;
};
