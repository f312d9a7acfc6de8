#pragma once

namespace eng {

/// One line to standard error, of any length.
[[gnu::format(printf, 1, 2)]] void log(const char* format, ...);

/// Writes the text with its place and goes on; returns `holds`.
bool check(bool holds, const char* text, const char* file, const char* function, int line);

}  // namespace eng

/// `if (!ENG_CHECK(frame, "no frame")) return;`
#define ENG_CHECK(condition, text) (::eng::check(bool(condition), text, __FILE__, __func__, __LINE__))
