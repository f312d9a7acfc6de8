#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace eng {

/// The characters of a UTF-8 text; broken ones are left out.
std::u32string decodeUtf8(std::string_view text);
std::string encodeUtf8(std::u32string_view characters);
/// The first `bytes` bytes at most, cut at a character's border.
std::string cutUtf8(std::string_view text, size_t bytes);

/// Leading digits as a number; 0 for anything else. Values out of range end at the range's border.
int toInt(std::string_view text);
double toDouble(std::string_view text);

/// The parts between the separators, also empty ones; an empty text has none.
std::vector<std::string> split(std::string_view text, char separator);

}  // namespace eng
