#pragma once

#include <filesystem>
#include <fstream>
#include <string>

#include "engine/base/Files.h"

/// An empty writable folder of its own while it lives.
class WritableFolder {
 public:
  WritableFolder() : former_(eng::files::writablePath()) {
    std::string name = std::filesystem::temp_directory_path() / "writable.XXXXXX";
    path_ = std::string(mkdtemp(name.data())) + "/";
    eng::files::setWritablePath(path_);
  }
  ~WritableFolder() {
    eng::files::setWritablePath(former_);
    std::filesystem::remove_all(path_);
  }
  WritableFolder(const WritableFolder&) = delete;

  const std::string& path() const { return path_; }
  /// Puts a file in, with the folders that its name tells; returns its path.
  std::string put(const std::string& name, const std::string& content) const {
    std::filesystem::create_directories(std::filesystem::path(path_ + name).parent_path());
    std::ofstream(path_ + name, std::ios::binary) << content;
    return path_ + name;
  }
  /// What the file holds, "(none)" where there is none.
  std::string content(const std::string& name) const {
    std::string content;
    return eng::files::read(path_ + name, content) ? content : "(none)";
  }

 private:
  std::string former_, path_;
};
