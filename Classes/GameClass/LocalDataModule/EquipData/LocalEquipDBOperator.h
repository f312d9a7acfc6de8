#pragma once

class LocalEquipData;

/// Reads the tables of equipment and its strengthening.
class LocalEquipDBOperator {
 public:
  void InitModule();

 private:
  void InitEquipmentList();
  void InitEquipIntensify();

  LocalEquipData* data_ = nullptr;
};
