#pragma once

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace pack {

/// The output folder: makes only what has changed since the last run and removes what nothing makes any more.
class Workshop {
 public:
  explicit Workshop(const std::filesystem::path& folder);

  /// The path to make `name` at, or "" when it was already made from the same `source`. `files` are those
  /// that it consists of.
  std::string due(const std::string& name, const std::string& source, const std::vector<std::string>& files);
  void copy(const std::filesystem::path& from, const std::string& name);
  void finish();

 private:
  std::filesystem::path folder_, listFile_;
  std::string tool_;
  std::map<std::string, std::string> before_, now_;  // name → what it was made from
  std::set<std::filesystem::path> files_;
};

std::string readFile(const std::filesystem::path& path);
std::vector<std::filesystem::path> filesBelow(
    const std::filesystem::path& folder);  // sorted; empty if there is none

}  // namespace pack
