#include "engine/text/LineBreaker.h"

namespace eng {

namespace {
/// Chinese characters with their punctuation, and whatever else is written without blanks.
bool standsAlone(char32_t c) {
  return c >= 0x2E80;
}

/// Punctuation that belongs to what stands before it.
bool endsSomething(char32_t c) {
  return std::u32string_view(U"，。、；：？！）》」』】”’…,.;:?!)%").find(c) != std::u32string_view::npos;
}
}  // namespace

std::vector<TextLine> breakLines(std::u32string_view text, const std::function<float(char32_t)>& advance,
                                 float width, bool breakWords) {
  std::vector<TextLine> lines;
  if (text.empty()) return lines;
  TextLine line;
  // The last place where the line may end, and where the next one would go on.
  TextLine possible;
  size_t next = 0;
  float nextAt = 0;
  const auto endAt = [&](const TextLine& ended, size_t begin, float taken) {
    lines.push_back(ended);
    line = {begin, begin, line.width - taken};
    possible = {};
  };

  for (size_t i = 0; i < text.size(); ++i) {
    line.end = i;
    if (text[i] == '\n') {
      endAt(line, i + 1, line.width);
      continue;
    }
    const float step = advance(text[i]);
    if (text[i] == ' ') {
      if (i > line.begin && text[i - 1] != ' ') possible = line;
      line.width += step;
      next = i + 1;
      nextAt = line.width;
      continue;
    }
    if (i > line.begin && text[i - 1] != ' ' && (standsAlone(text[i]) || standsAlone(text[i - 1])) &&
        !endsSomething(text[i])) {
      possible = line;
      next = i;
      nextAt = line.width;
    }
    // A hair's breadth more is room enough for a text in a box of its own measured width.
    while (width > 0 && line.width + step > width + 0.01f && i > line.begin) {
      if (possible.end > line.begin) {
        endAt(possible, next, nextAt);
      } else if (breakWords) {
        endAt(line, i, line.width);
      } else {
        break;
      }
    }
    line.width += step;
  }
  line.end = text.size();
  lines.push_back(line);
  return lines;
}

}  // namespace eng
