#include "GameClass/LocalDataModule/EquipData/LocalEquipDBOperator.h"

#include "GameClass/LocalDataModule/EquipData/LocalEquipData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"

void LocalEquipDBOperator::InitModule() {
  data_ = localData<LocalEquipData>();
  InitEquipmentList();
  InitEquipIntensify();
}

void LocalEquipDBOperator::InitEquipmentList() {
  const LocalTable table{
      "L_EquipmentInfo",
      1,
      {{1, 5219}, {2, 5304}, {3, 5305}, {4, 5306}, {5, 5307}, {6, 5212}, {7, 5002}, {8, 5225}, {9, 5227}}};
  readTable(table, [this](const TableRow& row) { data_->SetSingleKeyProperty(row.number(0), row.values()); });
}

void LocalEquipDBOperator::InitEquipIntensify() {
  readTable({"L_IntensifyObj", 2, {{2, 5221}, {3, 5223}, {4, 5224, Text}, {5, 5222}}},
            [this](const TableRow& row) {
              const EquipKey key{{}, LocalEquipData::kStrengthening, row.number(0), row.number(1)};
              data_->AddProperty(key, row.values());
              data_->AddLimitProperty(key, row.limits());
            });
}
