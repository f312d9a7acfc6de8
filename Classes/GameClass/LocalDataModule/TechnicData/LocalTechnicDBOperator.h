#pragma once

class LocalTechnicData;

/// Reads the research tables.
class LocalTechnicDBOperator {
 public:
  void queryCSV();

 private:
  void queryInterior();
  void queryGraduate();

  LocalTechnicData* data_ = nullptr;
};
