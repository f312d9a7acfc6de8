#pragma once

/// Reads all static tables from "csv.zip".
class CLocalDataBaseOperator {
 public:
  void InitModule();
  /// Deletes the tables that were unpacked.
  void removeCsv();
};
