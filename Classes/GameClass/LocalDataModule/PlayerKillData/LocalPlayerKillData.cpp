/*
 * Finds honour offers by position or by id.
 */
#include "GameClass/LocalDataModule/PlayerKillData/LocalPlayerKillData.h"

#include <algorithm>

const HonorInfo* LocalPlayerKillData::GetHonorInfoBy(int index) const {
  // The pointer holds only until the list next grows or is cleared.
  return index >= 0 && index < GetHonorSize() ? &offers_[index] : nullptr;
}

const HonorInfo* LocalPlayerKillData::GetHonorInfoByID(int exchangeID) const {
  const auto found = std::ranges::find(offers_, exchangeID, &HonorInfo::exchangeID);
  return found == offers_.end() ? nullptr : &*found;
}
