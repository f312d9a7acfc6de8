#pragma once

class LocalMilitaryData;

/// Reads the tables of soldiers, wall defences and monsters.
class LocalMilitaryDBOperator {
 public:
  void queryCSV();

 private:
  void queryArmyProperty();
  void queryCityDefenseProperty();
  void queryArmyCounteraction();
  void queryMonsterList();

  LocalMilitaryData* data_ = nullptr;
};
