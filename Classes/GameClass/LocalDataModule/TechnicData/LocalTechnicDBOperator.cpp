#include "GameClass/LocalDataModule/TechnicData/LocalTechnicDBOperator.h"

#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/TechnicData/LocalTechnicData.h"

void LocalTechnicDBOperator::queryCSV() {
  data_ = localData<LocalTechnicData>();
  queryInterior();
  queryGraduate();
}

void LocalTechnicDBOperator::queryInterior() {
  readTable({"L_InteriorData", 2, {{4, 5001}, {5, 5002}, {6, 5219, Text}}}, [this](const TableRow& row) {
    // The last column names the property of the third. A cost of that name gives way to it, the time doesn't.
    PropertyMap values{{5453, row.number(3)}};
    values.emplace(row.number(7), row.number(2));
    values.merge(row.values());
    const BuildKey key{row.number(1), row.number(0)};
    data_->AddProperty(key, std::move(values));
    data_->AddLimitProperty(key, row.limits());
  });
}

void LocalTechnicDBOperator::queryGraduate() {
  readTable({"L_GraduateSchool", 3, {{3, 5114}, {4, 5453}, {5, 5001}, {6, 5002}, {7, 5219, Text}}},
            [this](const TableRow& row) {
              const PrimaryKey key{row.number(1), row.number(2), row.number(0)};
              data_->AddGraduateProperty(key, row.values());
              data_->AddGraduateLimitProperty(key, row.limits());
            });
}
