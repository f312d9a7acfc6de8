#pragma once

#include "GameClass/DefineModule/BaseManager.h"
#include "GameClass/LocalDataModule/LocalTable.h"
#include "GameClass/LocalDataModule/QuestData/QuestRecords.h"
#include "GameClass/LocalDataModule/VipData/MapManager.h"

struct CVIPLevel {
  int points = 0;
  int level = 0;
};

using CVIPPrize = Prize;

struct CVIPGift {
  int id = 0;
  int points = 0;
  std::string firstText;
  std::string secondText;
  std::vector<CVIPPrize> prizes;
};

/// The VIP levels with their benefits, and the gifts.
class LocalVipData : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::VIP;
  LocalVipData() : BaseManager(kModuleID) {}
  ~LocalVipData() override;

  /// A level's benefits by VIP_Bonus (100 to 107); null when absent.
  const PropertyMap* GetVIPDataByLevel(int level) const { return find(benefits_, level); }
  /// 0 when absent.
  int GetVIPProperty(int level, int key) const { return wholeValue(GetVIPDataByLevel(level), key); }
  /// The level that a player with these points has; 0 below the first.
  int GetVIPLevel(int points);
  /// The levels by the points that they take.
  MapManager<int, CVIPLevel*>& GetVIPLevelList() { return levels_; }
  /// The gift with the highest id that these points are enough for, or null.
  const CVIPGift* GetVIPGiftNow(int points);
  /// Null when absent.
  const CVIPGift* GetVIPGift(int giftID) { return gifts_.GetFromMap(giftID); }

  // The first row with a key stays.
  void InitVIPDataList(int level, PropertyMap benefits) { benefits_.try_emplace(level, std::move(benefits)); }
  void AddVIPLevel(const CVIPLevel& level);
  void AddVIPGift(CVIPGift gift);

 private:
  MapManager<int, CVIPLevel*> levels_;
  MapManager<int, CVIPGift*> gifts_;
  std::map<int, PropertyMap> benefits_;
};
