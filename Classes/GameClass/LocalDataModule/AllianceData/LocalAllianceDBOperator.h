#pragma once

class LocalAllianceData;

/// Reads the alliance tables, and the lottery's into `AllianceDraw`.
class LocalAllianceDBOperator {
 public:
  void queryCSV();

 private:
  void queryAllianceInitData();
  void queryAllianceLevelData();
  void queryAllianceDrawConsume();
  void queryAllianceDrawPrize();

  LocalAllianceData* data_ = nullptr;
};
