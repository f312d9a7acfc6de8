#include "GameClass/LocalDataModule/EquipData/LocalEquipData.h"

#include "GameClass/DefineModule/Property.h"

double LocalEquipData::GetSingleValue(int equipID, int property) const {
  return exactValue(GetAllSingleValue(equipID), property);
}

float LocalEquipData::GetEquipLevelAttri(int level, int quality, int property) const {
  return static_cast<float>(GetSingleProperty({{}, kStrengthening, level, quality}, property) / 100.0);
}

bool LocalEquipData::GetEquipLevelUp(int level, int quality, std::map<int, int>& materials) const {
  const std::vector<std::string> items =
      GetLimitProperty({{}, kStrengthening, level, quality}, Property::Materials);
  addPairs(items, materials);
  return !items.empty();
}

std::vector<int> LocalEquipData::GetPropByType(PropType type, int mode, int value) const {
  std::vector<int> ids;
  if (type != PropEquip) return ids;
  for (const auto& [id, values] : equipment_) {
    int quality, slot;
    if (!SplitEquitmentID(id, quality, slot) || exactValue(&values, Property::InShop) == 0) continue;
    if (mode == 2 || (mode == 0 && quality == value) || (mode == 1 && slot == value)) ids.push_back(id);
  }
  return ids;
}

std::vector<int> LocalEquipData::GetGreenEquipUnderLevel(int level) const {
  const int below = level / 10 * 10;
  std::vector<int> ids = GetPropByType(PropEquip, 0, 6);
  std::erase_if(ids, [&](int id) {
    const int needed = wholeValue(GetAllSingleValue(id), Property::Requirement);
    return needed <= below || needed > below + 10;
  });
  return ids;
}

void LocalEquipData::GetAllEquipByType(int level, std::vector<int>& lower, std::vector<int>& higher,
                                       std::vector<int>& blue, std::vector<int>& purple) const {
  for (const auto& [id, values] : equipment_) {
    int quality, slot;
    const int needed = wholeValue(&values, Property::Requirement);
    if (!SplitEquitmentID(id, quality, slot) || needed <= level - 10 || needed >= level + 10) continue;
    if (quality == 6) (needed > level ? higher : lower).push_back(id);
    if (quality == 7) blue.push_back(id);
    if (quality == 8) purple.push_back(id);
  }
}
