#include "GameClass/LocalDataModule/EquipData/LocalEquipDBOperator.h"

#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/EquipData/LocalEquipData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"

using namespace Property;

/// Columns that nothing reads yet.
enum : int { FreeInEquipment = 5225, FreeInEquipmentToo = 5227, FreeInStrengthening = 5223 };

void LocalEquipDBOperator::InitModule() {
  data_ = localData<LocalEquipData>();
  InitEquipmentList();
  InitEquipIntensify();
}

void LocalEquipDBOperator::InitEquipmentList() {
  const LocalTable table{"L_EquipmentInfo",
                         1,
                         {{1, Requirement},
                          {2, Attack},
                          {3, Defence},
                          {4, Intelligence},
                          {5, Stamina},
                          {6, Command},
                          {7, Gold},
                          {8, FreeInEquipment},
                          {9, FreeInEquipmentToo}}};
  readTable(table, [this](const TableRow& row) { data_->SetSingleKeyProperty(row.number(0), row.values()); });
}

void LocalEquipDBOperator::InitEquipIntensify() {
  const LocalTable table{
      "L_IntensifyObj",
      2,
      {{2, Strengthening}, {3, FreeInStrengthening}, {4, Materials, Text}, {5, SuccessChance}}};
  readTable(table, [this](const TableRow& row) {
    const EquipKey key{{}, LocalEquipData::kStrengthening, row.number(0), row.number(1)};
    data_->AddProperty(key, row.values());
    data_->AddLimitProperty(key, row.limits());
  });
}
