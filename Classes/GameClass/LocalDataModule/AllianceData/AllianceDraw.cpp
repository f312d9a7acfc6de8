#include "GameClass/LocalDataModule/AllianceData/AllianceDraw.h"

#include <algorithm>

#include "GameClass/LocalDataModule/LocalTable.h"
#include "GameClass/Rules/GoodsRules.h"

bool AllianceDraw::AddLevelConsumeToList(const AllianceDrawConsume& row) {
  return costs_.try_emplace(row.level, row.cost).second;
}

bool AllianceDraw::AddDrawPrizeToList(AllianceDrawPrize row) {
  if (GetDrawPrize(row.level, row.id)) return false;
  for (CPrize& prize : row.prizes)
    if (GoodsRules::isEquipment(prize.id)) prize.count = 1;  // whatever the table says
  prizes_[row.level].push_back(std::move(row));
  return true;
}

int AllianceDraw::GetLevelConsume(int level) const {
  const int* cost = find(costs_, level);
  return cost ? *cost : 0;
}

const std::list<AllianceDrawPrize>* AllianceDraw::GetDrawPrizeList(int level) const {
  return find(prizes_, level);
}

const AllianceDrawPrize* AllianceDraw::GetDrawPrize(int level, int prizeID) const {
  const std::list<AllianceDrawPrize>* rows = GetDrawPrizeList(level);
  if (!rows) return nullptr;
  const auto found = std::ranges::find(*rows, prizeID, &AllianceDrawPrize::id);
  return found == rows->end() ? nullptr : &*found;
}

bool AllianceDraw::fits(int level, size_t pieces) const {
  const auto fits = [pieces](const CPrize& prize) { return GoodsRules::fits(prize.id, prize.count, pieces); };
  const std::list<AllianceDrawPrize>* rows = GetDrawPrizeList(level);
  return !rows || std::ranges::all_of(*rows, [&](const AllianceDrawPrize& row) {
    return std::ranges::all_of(row.prizes, fits);
  });
}
