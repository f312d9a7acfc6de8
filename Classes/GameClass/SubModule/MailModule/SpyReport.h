#pragma once

#include <string>
#include <vector>

/// What the better scouts tell, as a table.
struct SpyReport {
  std::string above;                           ///< a line
  std::vector<std::vector<std::string>> rows;  ///< soldiers, and with fewer cells the defences
  std::vector<std::string> below;
};

/// False when the fields (the scout's item and what it has found) have no table, or not all of it.
bool ReadSpyReport(const std::vector<std::string>& fields, SpyReport& report);
/// In words, where there is no table.
std::string DescribeSpyReport(const std::vector<std::string>& fields);
