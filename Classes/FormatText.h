#pragma once

#include <string>
#include <type_traits>
#include <vector>

/// A value for a text's placeholder: whole numbers for %d, decimals for %.2f, texts for %s.
struct FormatValue {
  template <class T>
  FormatValue(const T& value) {
    if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
      kind = 'd';
      whole = static_cast<long long>(value);
    } else if constexpr (std::is_floating_point_v<T>) {
      kind = 'f';
      decimal = value;
    } else {
      text = value;
    }
  }

  char kind = 's';
  long long whole = 0;
  double decimal = 0;
  std::string text;
};

/// Puts the values in place of the conversions, "%%" becomes "%". False, and `text` unchanged, when they
/// don't fit each other in number, order and kind.
bool formatText(const std::string& format, const std::vector<FormatValue>& values, std::string& text);

/// The localized text with its values. A translation whose placeholders don't fit the values counts as
/// missing.
std::string LocalizedFormat(const char* key, const char* comment, const std::vector<FormatValue>& values);
