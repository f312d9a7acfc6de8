#pragma once

#include <ft2build.h>
#include FT_FREETYPE_H

#include <set>
#include <string>

#include "tools/pack/Image.h"

namespace pack {

class Font {
 public:
  explicit Font(const std::string& file);
  ~Font();
  Font(const Font&) = delete;

  /// The text's outlines as the data of an SVG path, starting at x 0 on the baseline.
  std::string path(const std::string& text, float size, float& width);

  enum class Look { Rimmed, Brown };  ///< white with a dark rim; for light ground
  /// Writes `base`.fnt and `base`.png: glyphs of that size.
  void writeBitmapFont(const std::string& base, int size, const std::set<char32_t>& characters, Look look);

 private:
  FT_Library library_ = nullptr;
  FT_Face face_ = nullptr;
};

}  // namespace pack
