/*
 * Reads the VIP tables into LocalVipData. A level's row is stored twice: by its points, to find
 * the level that a player has reached, and by the level, to find its benefits. A gift's row
 * becomes one record.
 */
#include "GameClass/LocalDataModule/VipData/LocalVipDBOperator.h"

#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/VipData/LocalVipData.h"

using namespace Property;

void LocalVipDBOperator::InitModule() {
  data_ = localData<LocalVipData>();
  InitVIPLevelList();
  InitVIPGiftList();
}

void LocalVipDBOperator::InitVIPLevelList() {
  // Columns 3 to 10 hold the benefits 100 to 107, so a benefit's id is its column plus 97.
  const LocalTable table{"L_VIPData",
                         2,
                         {{1, Experience},
                          {2, NextLevelExperience},
                          {3, 100},
                          {4, 101},
                          {5, 102},
                          {6, 103},
                          {7, 104},
                          {8, 105},
                          {9, 106},
                          {10, 107}}};
  readTable(table, [this](const TableRow& row) {
    // {points, level}: column 1 is the threshold here and also goes into the values as Experience.
    data_->AddVIPLevel({row.number(1), row.number(0)});
    data_->InitVIPDataList(row.number(0), row.values());
  });
}

void LocalVipDBOperator::InitVIPGiftList() {
  constexpr size_t kTextBytes = 25;
  readTable({"L_VIPGift", 1}, [this](const TableRow& row) {
    data_->AddVIPGift({row.number(0), row.number(1), row.text(2, kTextBytes), row.text(3, kTextBytes),
                       recordList<CVIPPrize>(row.text(4))});
  });
}
