#include "GameClass/LocalDataModule/BuildData/LocalBuildDBOperator.h"

#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/BuildData/LocalBuildData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"

using namespace Property;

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
  readTable({"L_BuildList", 1, {{1, HighestLevel}, {2, BuildLimit}}}, [this](const TableRow& row) {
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
  constexpr int kFree = 5016;  // nothing reads it yet
  queryBuilding(1000, {{1, Glory}, {2, kFree}, {3, Requirement}, {4, LordLevel}});
}

void LocalBuildDBOperator::queryMainBuild() {
  queryBuilding(1001, {{1, BuildSpeed}, {2, Seconds}, {3, Magicka}, {4, Gold}, {6, Requirement, Text}});
}

void LocalBuildDBOperator::queryCityWall() {
  queryBuilding(1002, {{1, WallEnduranceBonus},
                       {2, WallDefenceSpeed},
                       {3, WallDefenceCap},
                       {4, Seconds},
                       {5, Magicka},
                       {6, Gold},
                       {7, Requirement, Text}});
}

void LocalBuildDBOperator::queryGuardTower() {
  queryBuilding(1008, {{1, GarrisonLimit}, {2, Seconds}, {3, Magicka}, {4, Gold}, {5, Requirement, Text}});
}

void LocalBuildDBOperator::queryBarracks() {
  queryBuilding(
      1004,
      {{1, RecruitsPerHour}, {2, RecruitCap}, {3, Seconds}, {4, Magicka}, {5, Gold}, {6, Requirement, Text}});
}

void LocalBuildDBOperator::queryWarehouse() {
  queryBuilding(1005, {{1, StorageCap}, {2, Seconds}, {3, Magicka}, {4, Gold}, {5, Requirement, Text}});
}

void LocalBuildDBOperator::queryGoldMine() {
  queryBuilding(
      1006,
      {{1, OutputPerHour}, {2, StorageCap}, {3, Seconds}, {4, Magicka}, {5, Gold}, {6, Requirement, Text}});
}

void LocalBuildDBOperator::queryTechnic() {
  queryBuilding(1007, {{1, ResearchSpeed}, {2, Seconds}, {3, Magicka}, {4, Gold}, {5, Requirement, Text}});
}

void LocalBuildDBOperator::queryBlacksmith() {
  queryBuilding(1009, {{1, SmithOffers}, {2, Seconds}, {3, Magicka}, {4, Gold}, {5, Requirement, Text}});
}

void LocalBuildDBOperator::queryMagickaValve() {
  queryBuilding(
      1011,
      {{1, OutputPerHour}, {2, StorageCap}, {3, Seconds}, {4, Magicka}, {5, Gold}, {6, Requirement, Text}});
}

void LocalBuildDBOperator::queryBuildLevelGlory() {
  readTable({"L_BuildLevelGlory", 1, {{1, Glory}, {2, Experience}}},
            [this](const TableRow& row) { data_->InitAwardlGloryExp(row.number(0), row.values()); });
}
