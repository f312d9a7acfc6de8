#pragma once

#include <functional>
#include <string_view>
#include <vector>

namespace eng {

/// A line's characters, from `begin` to before `end`, and their width.
struct TextLine {
  size_t begin = 0, end = 0;
  float width = 0;
};

/// Breaks at line feeds and, where `width` isn't 0, at blanks and on both sides of Chinese characters, but
/// not before punctuation such as a full stop. A word that is too wide by itself breaks inside only with
/// `breakWords`. An empty text has no lines.
std::vector<TextLine> breakLines(std::u32string_view text, const std::function<float(char32_t)>& advance,
                                 float width, bool breakWords);

}  // namespace eng
