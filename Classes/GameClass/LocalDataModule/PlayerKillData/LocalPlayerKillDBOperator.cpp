/*
 * Copies the arena's table into LocalPlayerKillData, with column 0 as the id and columns 1 to 3 as
 * its values.
 */
#include "GameClass/LocalDataModule/PlayerKillData/LocalPlayerKillDBOperator.h"

#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/PlayerKillData/LocalPlayerKillData.h"

void LocalPlayerKillDBOperator::InitModule() {
  // The row callback needs `data_`.
  data_ = localData<LocalPlayerKillData>();
  InitPKDataList();
}

void LocalPlayerKillDBOperator::InitPKDataList() {
  readTable({"L_PKData", 1}, [this](const TableRow& row) {
    data_->InitPKDataList(row.number(0), {{row.number(1), row.number(2), row.number(3)}});
  });
}
