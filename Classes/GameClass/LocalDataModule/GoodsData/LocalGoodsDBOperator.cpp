#include "GameClass/LocalDataModule/GoodsData/LocalGoodsDBOperator.h"

#include "GameClass/LocalDataModule/GoodsData/LocalGoodsData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"

void LocalGoodsDBOperator::InitModule() {
  data_ = localData<LocalGoodsData>();
  InitGemList();
  InitPropertyList();
}

void LocalGoodsDBOperator::InitGemList() {
  readTable({"L_GemInfo", 1, {{1, 5018}, {2, 5015}, {3, 5006}, {4, 5020}}},
            [this](const TableRow& row) { data_->SetSingleKeyProperty(row.number(0), row.values()); });
}

void LocalGoodsDBOperator::InitPropertyList() {
  const LocalTable table{"L_PropertyInfo",
                         1,
                         {{1, 5015, Text},
                          {2, 5018},
                          {3, 5019},
                          {4, 5453},
                          {5, 5219, Text},
                          {6, 5021},
                          {7, 5006},
                          {8, 5017},
                          {9, 5023},
                          {10, 5024},
                          {11, 5020}}};
  readTable(table, [this](const TableRow& row) {
    data_->SetSingleKeyProperty(row.number(0), row.values());
    data_->AddLimitProperty({row.number(0), 0}, row.limits());
  });
}
