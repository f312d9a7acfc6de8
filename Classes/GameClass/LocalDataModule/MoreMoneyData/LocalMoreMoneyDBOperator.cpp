/*
 * Loads the base amount of each recharge offer into LocalMoreMoneyDataManage, with column 0 as the
 * offer's id.
 */
#include "GameClass/LocalDataModule/MoreMoneyData/LocalMoreMoneyDBOperator.h"

#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MoreMoneyData/LocalMoreMoneyDataManage.h"

void LocalMoreMoneyDBOperator::InitModule() {
  // Set first, because the row callback writes through it.
  data_ = localData<LocalMoreMoneyDataManage>();
  InitRechargeInfoList();
}

void LocalMoreMoneyDBOperator::InitRechargeInfoList() {
  readTable({"L_RechargeInfo", 1}, [this](const TableRow& row) {
    data_->AddRechargeToAmount(row.number(0), static_cast<float>(row.decimal(3)));
  });
}
