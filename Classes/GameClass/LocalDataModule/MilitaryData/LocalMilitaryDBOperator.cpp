/*
 * Fills the military module from four tables. queryCSV fetches the module before the readers run,
 * since they store through data_. Soldiers and wall defences both go in through AddProperty, with
 * different keys; monsters become ArmyDataClass objects.
 */
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryDBOperator.h"

#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"

using namespace Property;

void LocalMilitaryDBOperator::queryCSV() {
  data_ = localData<LocalMilitaryData>();
  queryArmyProperty();
  queryCityDefenseProperty();
  queryArmyCounteraction();
  queryMonsterList();
}

void LocalMilitaryDBOperator::queryArmyProperty() {
  readTable({"L_ArmyProperty",
             2,
             {{2, Magicka}, {3, Attack}, {4, Defence}, {5, Life}, {6, Stamina}, {7, RecruitsPerSoldier}}},
            [this](const TableRow& row) {
              // The key columns change places: a row that starts with 3,1001 is stored under
              // {1001, 3}.
              data_->AddProperty({row.number(1), row.number(0)}, row.values());
            });
}

void LocalMilitaryDBOperator::queryCityDefenseProperty() {
  readTable({"L_CityDefenceProperty", 1, {{1, Seconds}, {2, Magicka}, {3, Gold}, {4, Attack}, {5, Life}}},
            [this](const TableRow& row) {
              data_->AddProperty({row.number(0), 0}, row.values());
            });
}

void LocalMilitaryDBOperator::queryArmyCounteraction() {
  LocalTable table{"L_ArmyCounteraction", 1};
  // Each soldier id has its own column, shifted by 1 because column 0 is the key: FirstSoldier is
  // in column 1, the next id in column 2. The id itself serves as the property, and Decimal keeps
  // the fractions.
  for (int soldier = FirstSoldier; soldier <= LastSoldier; ++soldier)
    table.columns.push_back({size_t(soldier - FirstSoldier + 1), soldier, Decimal});
  readTable(table, [this](const TableRow& row) { data_->addConteraction({row.number(0), 0}, row.values()); });
}

void LocalMilitaryDBOperator::queryMonsterList() {
  readTable({"L_MonsterList", 1}, [this](const TableRow& row) {
    ArmyDataClass monster(row.number(0));
    // Columns 3 and 2 are swapped to suit InitArmyData, which takes time before level. Only column
    // 11 is read with its fraction.
    monster.InitArmyData(row.number(1), row.number(3), row.number(2), row.number(4), row.number(5),
                         row.number(6), row.number(7), row.number(8), row.number(9), row.number(10),
                         row.decimal(11));
    data_->AddArmyDataToList(row.number(0), std::move(monster));
  });
}
