#pragma once

#include "GameClass/DefineModule/BaseManager.h"
#include "GameClass/LocalDataModule/EquipData/LocalEquipData.h"

/// Gems and items by their id. List texts stand under {id, 0}.
class LocalGoodsData : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::Storage;
  LocalGoodsData() : BaseManager(kModuleID) {}

  /// 0 when absent.
  double GetSingleValue(int goodsID, int property) const {
    return exactValue(GetAllSingleValue(goodsID), property);
  }
  /// Null when absent.
  const PropertyMap* GetAllSingleValue(int goodsID) const { return find(goods_, goodsID); }
  /// What an item refers to (5015).
  std::vector<std::string> GetLimitProperty(const BuildKey& key, int property) const {
    return limitOrLog(limits_, key, property, '|');
  }
  /// The key that opens a chest, 0 when it has none.
  int GetChestKey(int goodsID) const;

  /// What the shop offers, in ascending id order. Gems: of a type, or all (5). Items: of a shop page (0, 1,
  /// 3, 4, 5), the listed ones (2), or all (6).
  std::vector<int> GetPropByType(PropType type, int value) const;

  // The first row with a key stays.
  void SetSingleKeyProperty(int goodsID, PropertyMap values) {
    goods_.try_emplace(goodsID, std::move(values));
  }
  void AddLimitProperty(const BuildKey& key, LimitMap limits) { limits_.try_emplace(key, std::move(limits)); }

 private:
  std::map<int, PropertyMap> goods_;
  std::map<BuildKey, LimitMap> limits_;
};
