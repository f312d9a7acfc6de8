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

struct AllianceDrawResult {
  bool success;
  int level, prizeID;
  int consume;  ///< contribution points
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

  /// Credits the prize to the player. False when there is no such one.
  bool SendDrawPrize(int level, int prizeID) const;
  /// The server has drawn: credits the prize and posts "ALLIANCE_DRAW_BACK" with an
  /// `AllianceDrawResult`. A failed draw has only zeros.
  void DrawBack(bool success, int level, int prizeID, int consume) const;

 private:
  std::map<int, std::list<AllianceDrawPrize>> prizes_;
  std::map<int, int> costs_;
};
