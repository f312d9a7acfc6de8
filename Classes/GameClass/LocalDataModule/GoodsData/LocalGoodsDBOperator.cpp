/*
 * Copies two CSV tables, gems and items, into the goods module, where the numbers of both share
 * one map keyed by the id in column 0. InitModule has to fetch the module first, because both
 * readers write through data_. Gems are read before items, so a gem's row would win if an id stood
 * in both tables.
 */
#include "GameClass/LocalDataModule/GoodsData/LocalGoodsDBOperator.h"

#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/GoodsData/LocalGoodsData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"

using namespace Property;

void LocalGoodsDBOperator::InitModule() {
  data_ = localData<LocalGoodsData>();
  InitGemList();
  InitPropertyList();
}

void LocalGoodsDBOperator::InitGemList() {
  readTable({"L_GemInfo", 1, {{1, Amount}, {2, Attribute}, {3, Diamonds}, {4, InShop}}},
            [this](const TableRow& row) { data_->SetSingleKeyProperty(row.number(0), row.values()); });
}

void LocalGoodsDBOperator::InitPropertyList() {
  const LocalTable table{"L_PropertyInfo",
                         1,
                         {{1, Attribute, Text},
                          {2, Amount},
                          {3, CappedBy},
                          {4, Seconds},
                          {5, Requirement, Text},
                          {6, ChangedStore},
                          {7, Diamonds},
                          {8, Usable},
                          {9, ShopPage},
                          {10, Listed},
                          {11, InShop}}};
  readTable(table, [this](const TableRow& row) {
    data_->SetSingleKeyProperty(row.number(0), row.values());
    // values() leaves out the text columns, Attribute and Requirement; they are stored here under
    // {id, 0}, the key that GetChestKey looks up.
    data_->AddLimitProperty({row.number(0), 0}, row.limits());
  });
}
