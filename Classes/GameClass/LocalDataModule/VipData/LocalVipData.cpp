/*
 * Keeps VIP levels and gifts as heap records and finds those that a player's points reach by
 * walking the containers with their cursor.
 */
#include "GameClass/LocalDataModule/VipData/LocalVipData.h"

LocalVipData::~LocalVipData() {
  levels_.DelAll();
  gifts_.DelAll();
}

int LocalVipData::GetVIPLevel(int points) {
  int level = 0;
  // Ascending by points, so the last match is the highest: with thresholds 10, 50 and 100, 60
  // points give the level at 50.
  for (levels_.ToFirst(); !levels_.isEndItr(); levels_.Next())
    if (levels_.CurItem()->points <= points) level = levels_.CurItem()->level;
  return level;
}

const CVIPGift* LocalVipData::GetVIPGiftNow(int points) {
  const CVIPGift* gift = nullptr;
  // Ordered by gift id, not by points: a later gift that needs fewer points still replaces an
  // earlier one.
  for (gifts_.ToFirst(); !gifts_.isEndItr(); gifts_.Next())
    if (gifts_.CurItem()->points <= points) gift = gifts_.CurItem();
  return gift;
}

void LocalVipData::AddVIPLevel(const CVIPLevel& level) {
  // Looks before it allocates, as AddToMap wouldn't take over a record whose key is taken.
  if (!levels_.IsExistInMap(level.points)) levels_.AddToMap(level.points, new CVIPLevel(level));
}

void LocalVipData::AddVIPGift(CVIPGift gift) {
  if (!gifts_.IsExistInMap(gift.id)) gifts_.AddToMap(gift.id, new CVIPGift(std::move(gift)));
}
