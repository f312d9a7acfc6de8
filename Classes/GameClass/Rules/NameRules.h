#pragma once

#include <algorithm>
#include <string>

#include "engine/base/Text.h"

namespace NameRules {

/// Whether players can read it as a name: it begins with something to be seen and stays on its line.
inline bool isReadable(const std::string& name) {
  const auto isBlank = [](char32_t c) {
    return c == ' ' || c == 0xA0 || (c >= 0x2000 && c <= 0x200B) || c == 0x3000;
  };
  const auto breaks = [](char32_t c) { return c < ' ' || c == 0x2028 || c == 0x2029; };
  const std::u32string characters = eng::decodeUtf8(name);
  return !characters.empty() && !isBlank(characters.front()) && std::ranges::none_of(characters, breaks);
}

}  // namespace NameRules
