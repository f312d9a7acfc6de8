#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "SingleInstance.h"

/// What the game must know and its player doesn't set: addresses, keys and passwords. None of it is ever
/// logged.
class GameConfig {
 public:
  static const GameConfig& shared() { return *SingleInstance<GameConfig>::get(); }

  GameConfig();

  std::string webHost() const { return get("web-host"); }
  std::string archivePassword() const { return get("archive-password"); }
  std::string cipherKey() const { return get("cipher-key"); }
  std::string guestName() const { return get("guest-name"); }
  /// In bytes, of an update package whose length the web host doesn't tell.
  int64_t largestPackage() const;

  /// The address of a page or file on a web host, the configured one unless another is given.
  std::string url(const std::string& path, const std::string& host = {}) const;

 private:
  std::string get(const std::string& name) const;

  std::map<std::string, std::string> values_;
};
