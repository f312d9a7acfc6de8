#pragma once

class LocalPlayerKillData;

/// Reads the arena's table.
class LocalPlayerKillDBOperator {
 public:
  void InitModule();

 private:
  void InitPKDataList();

  LocalPlayerKillData* data_ = nullptr;
};
