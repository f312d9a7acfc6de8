#pragma once

#include <map>
#include <vector>

#include "GameClass/LocalDataModule/LocalTable.h"

/// What goods cost and do, for the game and the server alike.
namespace GoodsRules {

/// Of what is won or bought; everything else is goods.
constexpr bool isEquipment(int id) {
  return id >= 60000 && id <= 99999;
}
/// What one costs in the shop; 0 when it isn't sold for this money.
int price(int id, int money);
/// The values that an item changes.
std::vector<int> properties(int item);
/// Adds the item's amount to its values, up to what caps them.
void addAmount(PropertyMap& values, int item);
/// The goods in a gift pack.
std::map<int, int> giftPack(int item);

}  // namespace GoodsRules
