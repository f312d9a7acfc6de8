#include "GameClass/SubModule/AllianceModule/AllianceDraw.h"

#include <algorithm>

bool AllianceDraw::AddLevelConsumeToList(const AllianceDrawConsume& row) {
  return costs_.try_emplace(row.level, row.cost).second;
}

bool AllianceDraw::AddDrawPrizeToList(AllianceDrawPrize row) {
  if (GetDrawPrize(row.level, row.id)) return false;
  prizes_[row.level].push_back(std::move(row));
  return true;
}

int AllianceDraw::GetLevelConsume(int level) const {
  const auto found = costs_.find(level);
  return found == costs_.end() ? 0 : found->second;
}

const std::list<AllianceDrawPrize>* AllianceDraw::GetDrawPrizeList(int level) const {
  const auto found = prizes_.find(level);
  return found == prizes_.end() ? nullptr : &found->second;
}

const AllianceDrawPrize* AllianceDraw::GetDrawPrize(int level, int prizeID) const {
  const std::list<AllianceDrawPrize>* rows = GetDrawPrizeList(level);
  if (!rows) return nullptr;
  const auto found = std::ranges::find(*rows, prizeID, &AllianceDrawPrize::id);
  return found == rows->end() ? nullptr : &*found;
}
