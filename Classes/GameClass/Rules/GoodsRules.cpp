#include "GameClass/Rules/GoodsRules.h"

#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/EquipData/LocalEquipData.h"
#include "GameClass/LocalDataModule/GoodsData/LocalGoodsData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/Rules/Values.h"

namespace GoodsRules {

int price(int id, int money) {
  return int(isEquipment(id) ? localData<LocalEquipData>()->GetSingleValue(id, money)
                             : localData<LocalGoodsData>()->GetSingleValue(id, money));
}

std::vector<int> properties(int item) {
  std::vector<int> ids;
  for (const std::string& id : localData<LocalGoodsData>()->GetLimitProperty({item, 0}, Property::Attribute))
    ids.push_back(StringToInteger(id));
  return ids;
}

void addAmount(PropertyMap& values, int item) {
  const PropertyMap* row = localData<LocalGoodsData>()->GetAllSingleValue(item);
  const int cappedBy = wholeValue(row, Property::CappedBy);
  for (const int property : properties(item)) {
    addTo(values, property, wholeValue(row, Property::Amount));
    if (cappedBy != 0) values[property] = std::min<double>(values[property], wholeValue(&values, cappedBy));
  }
}

std::map<int, int> giftPack(int item) {
  std::map<int, int> goods;
  const std::vector<int> list = properties(item);
  for (size_t i = 1; i < list.size(); i += 2) goods[list[i - 1]] += list[i];
  return goods;
}

std::vector<std::pair<int, int>> chest(int item) {
  std::vector<std::pair<int, int>> contents;
  const std::vector<int> list = properties(item);  // the key, then the pairs
  for (size_t i = 2; i < list.size(); i += 2) contents.emplace_back(list[i - 1], list[i]);
  return contents;
}

bool chestFits(int item, size_t pieces) {
  for (const auto& [id, count] : chest(item)) {
    if (!fits(id, count, pieces)) return false;
    if (isEquipment(id)) pieces += size_t(count);
  }
  return true;
}

int gemTool(int gem) {
  int type, level;
  SplitGemID(gem, type, level);
  return std::data(Item::kGemTools)[level <= 2 ? 0 : level <= 5 ? 1 : 2];
}

int nextGem(int gem) {
  constexpr int kTopLevel = 7;
  int type, level;
  return SplitGemID(gem, type, level) && level < kTopLevel ? gem + 1 : 0;
}

}  // namespace GoodsRules
