#pragma once

#include <string>

/// Where this build lies, with a slash at the end. Only one file knows the path, so a compiler's cache serves
/// every checkout.
std::string buildFolder();
/// The game's packed resources.
inline std::string resourceFolder() {
  return buildFolder() + "resources/";
}
