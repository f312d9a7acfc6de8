#include "FormatText.h"

#include <cstdio>

#include "LocalizedString.h"
#include "engine/base/Log.h"

namespace {

template <class T>
void appendFormatted(std::string& text, const std::string& conversion, T value) {
  const size_t size = text.size();
  const int length = std::snprintf(nullptr, 0, conversion.c_str(), value);
  text.resize(size + length + 1);
  std::snprintf(text.data() + size, length + 1, conversion.c_str(), value);
  text.pop_back();
}

/// `conversion` is like "%.2f". False when it asks for another kind of value.
bool append(std::string& text, std::string conversion, const FormatValue& value) {
  if (conversion.back() != value.kind) return false;
  if (value.kind == 'd') {
    appendFormatted(text, conversion.insert(conversion.size() - 1, "ll"), value.whole);
  } else if (value.kind == 'f') {
    appendFormatted(text, conversion, value.decimal);
  } else {
    text += value.text;
  }
  return true;
}

}  // namespace

bool formatText(const std::string& format, const std::vector<FormatValue>& values, std::string& text) {
  std::string result;
  auto value = values.begin();
  for (size_t at = 0;;) {
    const size_t percent = format.find('%', at);
    result.append(format, at, percent - at);
    if (percent == format.npos) break;
    // Flags, width and precision; so short that no file can ask for a huge text.
    const size_t kind = format.find_first_not_of("-+0123456789.", percent + 1);
    if (kind == format.npos || kind > percent + 5) return false;
    at = kind + 1;
    if (format[kind] == '%') {
      result += '%';
    } else if (value == values.end() || !append(result, format.substr(percent, at - percent), *value++)) {
      return false;
    }
  }
  if (value != values.end()) return false;
  text = std::move(result);
  return true;
}

std::string LocalizedFormat(const char* key, const char* comment, const std::vector<FormatValue>& values) {
  std::string text;
  if (!formatText(LocalizedString(key, comment), values, text) && !formatText(key, values, text)) {
    ENG_CHECK(false, "a text's placeholders don't fit its values");
    text = key;
  }
  return text;
}
