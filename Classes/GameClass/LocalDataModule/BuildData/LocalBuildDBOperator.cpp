#include "GameClass/LocalDataModule/BuildData/LocalBuildDBOperator.h"

#include "GameClass/LocalDataModule/BuildData/LocalBuildData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"

void LocalBuildDBOperator::queryCSV() {
  data_ = localData<LocalBuildData>();
  queryBuildList();
  queryCountry();
  queryMainBuild();
  queryCityWall();
  queryGuardTower();
  queryBarracks();
  queryWarehouse();
  queryGoldMine();
  queryTechnic();
  queryBlacksmith();
  queryMagickaValve();
  queryBuildLevelGlory();
}

void LocalBuildDBOperator::queryBuildList() {
  readTable({"L_BuildList", 1, {{1, 5301}, {2, 5017}}}, [this](const TableRow& row) {
    data_->AddBuildLimitPropertyList({row.number(0), 0}, row.values());
  });
}

void LocalBuildDBOperator::queryBuilding(int type, std::vector<TableColumn> columns) {
  readTable({"L_Build_" + std::to_string(type), 1, std::move(columns)}, [&](const TableRow& row) {
    const BuildKey key{type, row.number(0)};
    data_->AddProperty(key, row.values());
    if (LimitMap limits = row.limits(); !limits.empty()) data_->AddLimitProperty(key, std::move(limits));
  });
}

void LocalBuildDBOperator::queryCountry() {
  queryBuilding(1000, {{1, 5011}, {2, 5016}, {3, 5219}, {4, 5301}});
}

void LocalBuildDBOperator::queryMainBuild() {
  queryBuilding(1001, {{1, 5252}, {2, 5453}, {3, 5001}, {4, 5002}, {6, 5219, Text}});
}

void LocalBuildDBOperator::queryCityWall() {
  queryBuilding(1002, {{1, 5207}, {2, 5257}, {3, 5206}, {4, 5453}, {5, 5001}, {6, 5002}, {7, 5219, Text}});
}

void LocalBuildDBOperator::queryGuardTower() {
  queryBuilding(1008, {{1, 5210}, {2, 5453}, {3, 5001}, {4, 5002}, {5, 5219, Text}});
}

void LocalBuildDBOperator::queryBarracks() {
  queryBuilding(1004, {{1, 5251}, {2, 5202}, {3, 5453}, {4, 5001}, {5, 5002}, {6, 5219, Text}});
}

void LocalBuildDBOperator::queryWarehouse() {
  queryBuilding(1005, {{1, 5204}, {2, 5453}, {3, 5001}, {4, 5002}, {5, 5219, Text}});
}

void LocalBuildDBOperator::queryGoldMine() {
  queryBuilding(1006, {{1, 5454}, {2, 5204}, {3, 5453}, {4, 5001}, {5, 5002}, {6, 5219, Text}});
}

void LocalBuildDBOperator::queryTechnic() {
  queryBuilding(1007, {{1, 5262}, {2, 5453}, {3, 5001}, {4, 5002}, {5, 5219, Text}});
}

void LocalBuildDBOperator::queryBlacksmith() {
  queryBuilding(1009, {{1, 5208}, {2, 5453}, {3, 5001}, {4, 5002}, {5, 5219, Text}});
}

void LocalBuildDBOperator::queryMagickaValve() {
  queryBuilding(1011, {{1, 5454}, {2, 5204}, {3, 5453}, {4, 5001}, {5, 5002}, {6, 5219, Text}});
}

void LocalBuildDBOperator::queryBuildLevelGlory() {
  readTable({"L_BuildLevelGlory", 1, {{1, 5011}, {2, 5303}}},
            [this](const TableRow& row) { data_->InitAwardlGloryExp(row.number(0), row.values()); });
}
