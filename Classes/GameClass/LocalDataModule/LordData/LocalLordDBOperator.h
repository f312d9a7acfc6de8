#pragma once

class LocalLordData;

/// Reads the lord's tables, and which of the city's values a building changes.
class LocalLordDBOperator {
 public:
  void InitModule();

 private:
  void InitCountryClass();
  void InitPeopleInitData();
  void InitPeerageData();
  void initGameIDProperty();

  LocalLordData* data_ = nullptr;
};
