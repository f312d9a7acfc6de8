#include "GameClass/SubModule/AllianceModule/AllianceDraw.h"

#include <algorithm>

#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/TDataType.h"
#include "GameClass/LocalDataModule/LocalTable.h"
#include "GameClass/Rules/GoodsRules.h"
#include "GameClass/SubModule/QuestModule/TaskDataProvideModule.h"
#include "engine/base/NotificationCenter.h"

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

bool AllianceDraw::SendDrawPrize(int level, int prizeID) const {
  const AllianceDrawPrize* row = GetDrawPrize(level, prizeID);
  if (!row) return false;
  for (const CPrize& prize : row->prizes)
    controlModule<TaskDataProvideModule>()->Obtain(prize.id, prize.count);
  return true;
}

void AllianceDraw::DrawBack(bool success, int level, int prizeID, int consume) const {
  if (success) SendDrawPrize(level, prizeID);
  const AllianceDrawResult result{success, level, prizeID, consume};
  auto* center = eng::NotificationCenter::shared();
  center->post("ALLIANCE_DRAW_BACK", TDataType<AllianceDrawResult>::create(result));
  center->post("MAIN_VIEW_REFRESH");
}
