#pragma once

#include <string>
#include <type_traits>
#include <variant>
#include <vector>

/// A value for a text's placeholder: whole numbers for %d, decimals for %.2f, texts for %s.
class FormatValue {
 public:
  template <class T>
  FormatValue(const T& value) {
    if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
      value_ = static_cast<long long>(value);
    } else if constexpr (std::is_floating_point_v<T>) {
      value_ = static_cast<double>(value);
    } else {
      value_ = std::string(value);
    }
  }

  /// False when the conversion asks for another kind of value.
  bool appendTo(std::string& text, const std::string& conversion) const;

 private:
  std::variant<long long, double, std::string> value_;
};

/// Puts the values in place of the conversions, "%%" becomes "%". False, and `text` unchanged, when they
/// don't fit each other in number, order and kind.
bool formatText(const std::string& format, const std::vector<FormatValue>& values, std::string& text);

/// The localized text with its values. A translation whose placeholders don't fit the values counts as
/// missing.
std::string LocalizedFormat(const char* key, const char* comment, const std::vector<FormatValue>& values);
