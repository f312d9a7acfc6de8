#pragma once

class LocalVipData;

/// Reads the tables of VIP levels and gifts.
class LocalVipDBOperator {
 public:
  void InitModule();

 private:
  void InitVIPLevelList();
  void InitVIPGiftList();

  LocalVipData* data_ = nullptr;
};
