#pragma once

/// Reads all static tables from "csv.zip".
class CLocalDataBaseOperator {
 public:
  /// False without them: mostly there is no room to unpack them.
  bool InitModule();
  /// Deletes the tables that were unpacked.
  void removeCsv();
};
