#pragma once

#include <string>

#include "tests/support/WritableFolder.h"

/// The Java host inside the test, with answers of its own. A process has only one Java VM: it starts with the
/// first host and stays.
class JavaHost {
 public:
  /// Lines of host.properties that differ from the shipped ones, such as "login = cancel".
  explicit JavaHost(const std::string& settings = {});
  ~JavaHost();
  JavaHost(const JavaHost&) = delete;

  void set(const std::string& settings);
  void setWebHost(const std::string& address);

 private:
  std::string folder_;
};
