/*
 * Tells gems from items by splitting their ids, and gathers the goods that belong to a shop view.
 */
#include "GameClass/LocalDataModule/GoodsData/LocalGoodsData.h"

#include "GameClass/DefineModule/Property.h"

namespace {

bool isGem(int id, int wantedType) {
  int type, level;
  // Integer division keeps 21000 to 21999: 21034 gives 21. The type may be compared only after
  // SplitGemID has filled it in.
  return id / 1000 == 21 && SplitGemID(id, type, level) && (wantedType == 5 || type == wantedType);
}

bool isItem(int id, const PropertyMap& values, int page) {
  int itemClass, sub;
  if (!SplitPropertyID(id, itemClass, sub)) return false;
  if (page == 6) return true;
  if (page == 2) return wholeValue(&values, Property::Listed) == 1;
  // An absent ShopPage would read as 0 and pass for page 0, hence the test with contains.
  return values.contains(Property::ShopPage) && wholeValue(&values, Property::ShopPage) == page;
}

}  // namespace

int LocalGoodsData::GetChestKey(int goodsID) const {
  const std::vector<std::string> items = GetLimitProperty({goodsID, 0}, Property::Attribute);
  return items.empty() ? 0 : StringToInteger(items.front());
}

std::vector<int> LocalGoodsData::GetPropByType(PropType type, int value) const {
  std::vector<int> ids;
  for (const auto& [id, values] : goods_) {
    // An item without the InShop property reads as 0 too and is left out.
    if (exactValue(&values, Property::InShop) == 0) continue;
    if ((type == PropGem && isGem(id, value)) || (type == PropItem && isItem(id, values, value)))
      ids.push_back(id);
  }
  return ids;
}
