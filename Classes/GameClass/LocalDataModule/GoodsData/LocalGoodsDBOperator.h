#pragma once

class LocalGoodsData;

/// Reads the tables of gems and items.
class LocalGoodsDBOperator {
 public:
  void InitModule();

 private:
  void InitGemList();
  void InitPropertyList();

  LocalGoodsData* data_ = nullptr;
};
