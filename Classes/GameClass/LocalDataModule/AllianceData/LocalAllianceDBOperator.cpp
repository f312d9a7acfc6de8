#include "GameClass/LocalDataModule/AllianceData/LocalAllianceDBOperator.h"

#include "GameClass/LocalDataModule/AllianceData/AllianceDraw.h"
#include "GameClass/LocalDataModule/AllianceData/LocalAllianceData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/LocalTable.h"

void LocalAllianceDBOperator::queryCSV() {
  data_ = localData<LocalAllianceData>();
  queryAllianceInitData();
  queryAllianceLevelData();
  queryAllianceDrawConsume();
  queryAllianceDrawPrize();
}

void LocalAllianceDBOperator::queryAllianceInitData() {
  readTable({"L_AllianceInitData", 0}, [this](const TableRow& row) {
    data_->configAInitData(
        {row.text(0), row.text(3), row.number(7), row.number(6), row.number(8), row.number(1)});
  });
}

void LocalAllianceDBOperator::queryAllianceLevelData() {
  std::vector<ALevelDataStr> levels;
  // No key: a row left out would move all levels behind it.
  readTable({"L_AllianceLevelData", 0}, [&](const TableRow& row) {
    levels.push_back({row.number(0), row.number(1), row.number(2), row.number(3), row.number(4),
                      row.number(5), row.number(6), row.number(7), row.number(8), row.number(9),
                      row.number(10)});
  });
  data_->configALevelData(levels);
}

void LocalAllianceDBOperator::queryAllianceDrawConsume() {
  readTable({"L_AllianceDrawConsume", 1}, [](const TableRow& row) {
    AllianceDraw::GetIntance()->AddLevelConsumeToList({row.number(0), row.number(1)});
  });
}

void LocalAllianceDBOperator::queryAllianceDrawPrize() {
  readTable({"L_AllianceDrawPrize", 1}, [](const TableRow& row) {
    AllianceDraw::GetIntance()->AddDrawPrizeToList(
        {row.number(0), recordList<CPrize>(row.text(1)), static_cast<float>(row.decimal(2)), row.number(3)});
  });
}
