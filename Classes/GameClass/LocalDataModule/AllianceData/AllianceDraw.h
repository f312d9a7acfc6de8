#pragma once

#include <list>
#include <map>
#include <vector>

#include "GameClass/LocalDataModule/QuestData/QuestRecords.h"
#include "SingleInstance.h"

using CPrize = Prize;

/// What a draw at a level costs, in contribution points.
struct AllianceDrawConsume {
  int level = 0;
  int cost = 0;
};

/// Something to win at a level.
struct AllianceDrawPrize {
  int id = 0;
  std::vector<CPrize> prizes;
  float chance = 0;
  int level = 0;
};

/// The alliance lottery: what a draw costs and what there is to win. Rows live as long as the process,
/// whatever is loaded again; the first row of a level, or of a level and prize id, stays.
class AllianceDraw {
 public:
  static AllianceDraw* GetIntance() { return SingleInstance<AllianceDraw>::get(); }
  static void DestoryIntance() { SingleInstance<AllianceDraw>::destroy(); }

  /// False when the row is there already.
  bool AddLevelConsumeToList(const AllianceDrawConsume& row);
  bool AddDrawPrizeToList(AllianceDrawPrize row);

  /// 0 when absent.
  int GetLevelConsume(int level) const;
  /// Null when absent.
  const std::list<AllianceDrawPrize>* GetDrawPrizeList(int level) const;
  const AllianceDrawPrize* GetDrawPrize(int level, int prizeID) const;
  /// False where a prize would be lost, for a player with so many pieces of equipment.
  bool fits(int level, size_t pieces) const;

 private:
  std::map<int, std::list<AllianceDrawPrize>> prizes_;
  std::map<int, int> costs_;
};
