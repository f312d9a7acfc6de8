#include "GameClass/Rules/Equipment.h"

#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/EquipData/LocalEquipData.h"
#include "GameClass/LocalDataModule/GoodsData/LocalGoodsData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"

int Equipment::GetGemID(int socket) const {
  const int* gem = find(gems, socket);
  return gem ? *gem : 0;
}

bool Equipment::AddGem(int socket, int gem) {
  return gem != 0 && !isExistGemType(gem) && gems.try_emplace(socket, gem).second;
}

bool Equipment::isExistGemType(int gem) const {
  int type, level;
  SplitGemID(gem, type, level);
  return std::any_of(gems.begin(), gems.end(), [&](const auto& set) {
    int setType;
    SplitGemID(set.second, setType, level);
    return setType == type;
  });
}

int Equipment::SocketCount() const {
  constexpr int kMost = 3, kGreen = 6;
  int quality, slotDigit;
  SplitEquitmentID(id, quality, slotDigit);
  return std::clamp(quality - kGreen + 1, 0, kMost);
}

int Equipment::GetEquipProperty(int attribute, bool withGems) const {
  int quality, slotDigit;
  SplitEquitmentID(id, quality, slotDigit);
  const auto* table = localData<LocalEquipData>();
  const int base = int(table->GetSingleValue(id, attribute));
  int value = int(float(base) * (1 + table->GetEquipLevelAttri(level, quality, Property::Strengthening)));
  if (!withGems) return value;
  for (const auto& [socket, gem] : gems) {
    const PropertyMap* raised = localData<LocalGoodsData>()->GetAllSingleValue(gem);
    if (wholeValue(raised, Property::Attribute) == attribute) value += wholeValue(raised, Property::Amount);
  }
  return value;
}

int Equipment::GetNextLevelEquipProperty(int attribute) const {
  Equipment next = *this;
  ++next.level;
  return next.GetEquipProperty(attribute, true);
}

int Equipment::SalePrice() const {
  return int(localData<LocalEquipData>()->GetSingleValue(id, Property::Gold) * 0.2 + 0.5);
}
