#pragma once

#include "GameClass/DefineModule/BaseManager.h"
#include "GameClass/LocalDataModule/LocalTable.h"

/// A strengthening level of a quality (6 green, 7 blue, 8 purple).
struct EquipKey {
  BuildKey build;
  int table = 0;
  int level = 0;
  int quality = 0;
  auto operator<=>(const EquipKey&) const = default;
};

/// What the listings of equipment and goods are asked for.
enum PropType { PropGem = 0, PropEquip = 1, PropItem = 2 };

/// Equipment by its id, and its strengthening. Lists are in ascending id order.
class LocalEquipData : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::Equipment;
  /// The table code of every strengthening key.
  static constexpr int kStrengthening = 5220;
  LocalEquipData() : BaseManager(kModuleID) {}

  /// 0 when absent.
  double GetSingleValue(int equipID, int property) const;
  /// Null when absent.
  const PropertyMap* GetAllSingleValue(int equipID) const { return find(equipment_, equipID); }

  int GetSingleProperty(const EquipKey& key, int property) const {
    return valueOrLog(values_, key, property);
  }
  const PropertyMap* GetProperty(const EquipKey& key) const { return rowOrLog(values_, key, key.table); }
  std::vector<std::string> GetLimitProperty(const EquipKey& key, int property) const {
    return limitOrLog(limits_, key, property);
  }
  /// A strengthening level's percentage as a fraction; 5221 is what it adds to the attributes.
  float GetEquipLevelAttri(int level, int quality, int property) const;
  /// Adds what reaching the level takes, goods id and count; false when there is nothing to take.
  bool GetEquipLevelUp(int level, int quality, std::map<int, int>& materials) const;

  /// Equipment in the shop: of a quality (mode 0), of a slot (1), or all (2).
  std::vector<int> GetPropByType(PropType type, int mode, int value) const;
  /// Green equipment in the shop for the ten lord levels to which the level belongs.
  std::vector<int> GetGreenEquipUnderLevel(int level) const;
  /// Equipment for lord levels less than 10 away: green up to and above the level, blue, purple.
  void GetAllEquipByType(int level, std::vector<int>& lower, std::vector<int>& higher, std::vector<int>& blue,
                         std::vector<int>& purple) const;

  // The first row with a key stays.
  void SetSingleKeyProperty(int equipID, PropertyMap values) {
    equipment_.try_emplace(equipID, std::move(values));
  }
  void AddProperty(const EquipKey& key, PropertyMap values) { values_.try_emplace(key, std::move(values)); }
  void AddLimitProperty(const EquipKey& key, LimitMap limits) { limits_.try_emplace(key, std::move(limits)); }

 private:
  std::map<int, PropertyMap> equipment_;
  std::map<EquipKey, PropertyMap> values_;
  std::map<EquipKey, LimitMap> limits_;
};
