#include "engine/base/Log.h"

#include <cstdarg>
#include <cstdio>
#include <string>

namespace eng {

void log(const char* format, ...) {
  va_list arguments, again;
  va_start(arguments, format);
  va_copy(again, arguments);
  const int length = std::vsnprintf(nullptr, 0, format, arguments);
  va_end(arguments);
  if (length >= 0) {
    std::string line(length + 1, '\0');
    std::vsnprintf(line.data(), line.size(), format, again);
    if (length > 0 && line[length - 1] == '\n') line.pop_back();
    line.back() = '\n';
    std::fwrite(line.data(), 1, line.size(), stderr);  // one write, so that threads don't mix their lines
  }
  va_end(again);
}

bool check(bool holds, const char* text, const char* file, const char* function, int line) {
  if (!holds) log("Assertion failed: %s (%s, %s:%d)", text, function, file, line);
  return holds;
}

}  // namespace eng
