#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/Geometry.h"

namespace eng {

/// The places of a bitmap font's characters on its pictures. All numbers are pixels.
struct BitmapFont {
  struct Glyph {
    size_t page = 0;
    Rect place;       // origin at the picture's top left
    float left, top;  // from the pen and the line's top
    float advance;
  };

  /// Null, with one log line, for a missing or broken file.
  static const BitmapFont* find(const std::string& file);

  float lineHeight = 0;
  std::vector<std::string> pages;  // picture files
  std::unordered_map<char32_t, Glyph> glyphs;
};

}  // namespace eng
