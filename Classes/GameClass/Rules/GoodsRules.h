#pragma once

#include <cstddef>
#include <cstdint>
#include <map>
#include <utility>
#include <vector>

#include "GameClass/LocalDataModule/LocalTable.h"
#include "GameClass/Rules/ItemIds.h"

/// What goods cost and do, for the game and the server alike.
namespace GoodsRules {

/// Of what is won or bought; everything else is goods.
constexpr bool isEquipment(int id) {
  return id >= 60000 && id <= 99999;
}
/// Of equipment, that a player has; the main-city reply holds no more.
constexpr int kMostPieces = 300;
/// False for equipment that would be lost, for a player with so many pieces.
constexpr bool fits(int id, int64_t count, size_t pieces) {
  return !isEquipment(id) || count <= kMostPieces - int64_t(pieces);
}
constexpr bool isGem(int id) {
  return id / 1000 == 21;
}
constexpr bool isChest(int id) {
  return id / 1000 == 27;
}
/// Used on another player's city.
constexpr bool isScout(int id) {
  return id >= Item::FirstScout && id <= Item::LastScout;
}
/// The talent that an item gives the lord; 0 for what gives none.
constexpr int camp(int id) {
  return id >= Item::FirstCampItem && id <= Item::LastCampItem ? id - Item::FirstCampItem + 1 : 0;
}
/// Seconds until the smith offers other equipment.
constexpr int kSmithOfferLasts = 3600;
/// What one costs in the shop; 0 when it isn't sold for this money.
int price(int id, int money);
/// The values that an item changes.
std::vector<int> properties(int item);
/// Adds the item's amount to its values, up to what caps them.
void addAmount(PropertyMap& values, int item);
/// The goods in a gift pack.
std::map<int, int> giftPack(int item);
/// Ids and counts of goods, equipment and resources.
std::vector<std::pair<int, int>> chest(int item);
/// False when equipment in the chest would be lost, for a player with so many pieces.
bool chestFits(int item, size_t pieces);
/// The item that takes a gem out of equipment.
int gemTool(int gem);
/// So many gems of one kind make the next higher one.
constexpr int kCombinedGems = 4;
/// The gem that these make; 0 for the highest ones, and for what is no gem.
int nextGem(int gem);

}  // namespace GoodsRules
