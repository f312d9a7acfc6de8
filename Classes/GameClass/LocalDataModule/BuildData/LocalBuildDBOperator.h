#pragma once

#include "GameClass/LocalDataModule/LocalTable.h"

class LocalBuildData;

/// Reads the building tables.
class LocalBuildDBOperator {
 public:
  void queryCSV();

 private:
  void queryBuildList();
  void queryCountry();
  void queryMainBuild();
  void queryCityWall();
  void queryGuardTower();
  void queryBarracks();
  void queryWarehouse();
  void queryGoldMine();
  void queryTechnic();
  void queryBlacksmith();
  void queryMagickaValve();
  void queryBuildLevelGlory();
  void queryBuilding(int type, std::vector<TableColumn> columns);

  LocalBuildData* data_ = nullptr;
};
