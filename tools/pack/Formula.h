#pragma once

#include <map>
#include <string>

namespace pack {

using Values = std::map<std::string, std::string>;

/// Replaces every {formula} in a text. A formula joins numbers, colours and the names in `values` with + - *
/// /, brackets and light(color, percent), dark(color, percent), clear(color, percent), rnd(n) (always the
/// same number from 0 to 1 for the same n), rounded(n), sin(degrees), cos(degrees), if(n, then, else).
std::string fillIn(const std::string& text, const Values& values);

}  // namespace pack
