/*
 * Reads two research tables into LocalTechnicData. Each row is stored in two parts under one key:
 * its numbers as values and its prerequisite text as limits.
 */
#include "GameClass/LocalDataModule/TechnicData/LocalTechnicDBOperator.h"

#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/TechnicData/LocalTechnicData.h"

using namespace Property;

void LocalTechnicDBOperator::queryCSV() {
  data_ = localData<LocalTechnicData>();
  queryInterior();
  queryGraduate();
}

void LocalTechnicDBOperator::queryInterior() {
  readTable({"L_InteriorData", 2, {{4, Magicka}, {5, Gold}, {6, Requirement, Text}}},
            [this](const TableRow& row) {
              // The last column names the property of the third. A cost of that name gives way to it, the
              // time doesn't.
              PropertyMap values{{Seconds, row.number(3)}};
              // Neither emplace nor merge overwrites, so the order decides. If column 7 names
              // Gold, the number of column 2 stays and the cost in column 5 is dropped; if it
              // names Seconds, the time from column 3 stays.
              values.emplace(row.number(7), row.number(2));
              values.merge(row.values());
              // {research, level}, though the level stands first in the row.
              const BuildKey key{row.number(1), row.number(0)};
              data_->AddProperty(key, std::move(values));
              data_->AddLimitProperty(key, row.limits());
            });
}

void LocalTechnicDBOperator::queryGraduate() {
  readTable(
      {"L_GraduateSchool", 3, {{3, 5114}, {4, Seconds}, {5, Magicka}, {6, Gold}, {7, Requirement, Text}}},
      [this](const TableRow& row) {
        // {class, 11101, level}: here too the level comes from column 0.
        const PrimaryKey key{row.number(1), row.number(2), row.number(0)};
        data_->AddGraduateProperty(key, row.values());
        data_->AddGraduateLimitProperty(key, row.limits());
      });
}
