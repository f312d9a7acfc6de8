#include "engine/base/Text.h"

#include <charconv>
#include <limits>

namespace eng {

namespace {

/// The character at the text's start and the number of its bytes; 0 bytes where it is broken.
std::pair<char32_t, size_t> firstCharacter(std::string_view text) {
  const auto lead = static_cast<unsigned char>(text[0]);
  if (lead < 0x80) return {lead, 1};
  const size_t length = lead >= 0xF0 ? 4 : lead >= 0xE0 ? 3 : 2;
  if (lead < 0xC2 || lead > 0xF4 || text.size() < length) return {0, 0};
  char32_t character = lead & (0x7F >> length);
  for (size_t i = 1; i < length; ++i) {
    if ((text[i] & 0xC0) != 0x80) return {0, 0};
    character = character << 6 | (text[i] & 0x3F);
  }
  const bool tooLong = (length == 3 && character < 0x800) || (length == 4 && character < 0x10000);
  const bool surrogate = character >= 0xD800 && character < 0xE000;
  if (tooLong || surrogate || character > 0x10FFFF) return {0, 0};
  return {character, length};
}

template <class Number>
Number leadingNumber(std::string_view text) {
  text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n"), text.size()));
  if (text.starts_with('+')) text.remove_prefix(1);
  const bool negative = text.starts_with('-');
  const size_t digits = negative ? 1 : 0;
  // Keeps out "+-1", and the words that stand for no number.
  if (text.size() <= digits || text[digits] > '9') return 0;
  Number number = 0;
  const auto end = text.data() + text.size();
  if (std::from_chars(text.data(), end, number).ec != std::errc::result_out_of_range) return number;
  return negative ? std::numeric_limits<Number>::lowest() : std::numeric_limits<Number>::max();
}

}  // namespace

std::u32string decodeUtf8(std::string_view text) {
  std::u32string characters;
  characters.reserve(text.size());
  while (!text.empty()) {
    const auto [character, length] = firstCharacter(text);
    if (length > 0) characters += character;
    text.remove_prefix(std::max<size_t>(length, 1));
  }
  return characters;
}

std::string encodeUtf8(std::u32string_view characters) {
  std::string text;
  for (const char32_t c : characters) {
    if (c < 0x80) {
      text += static_cast<char>(c);
      continue;
    }
    const int followers = c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
    text += static_cast<char>((0xF00 >> (followers + 1) & 0xFF) | c >> 6 * followers);
    for (int i = followers - 1; i >= 0; --i) text += static_cast<char>(0x80 | (c >> 6 * i & 0x3F));
  }
  return text;
}

std::string cutUtf8(std::string_view text, size_t bytes) {
  if (text.size() > bytes) {
    while (bytes > 0 && (text[bytes] & 0xC0) == 0x80) --bytes;
  }
  return std::string(text.substr(0, bytes));
}

int toInt(std::string_view text) {
  return leadingNumber<int>(text);
}

double toDouble(std::string_view text) {
  return leadingNumber<double>(text);
}

std::vector<std::string> split(std::string_view text, char separator) {
  std::vector<std::string> parts;
  if (text.empty()) return parts;
  for (;;) {
    const size_t end = text.find(separator);
    parts.emplace_back(text.substr(0, end));
    if (end == text.npos) return parts;
    text.remove_prefix(end + 1);
  }
}

}  // namespace eng
