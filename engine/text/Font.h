#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

namespace eng {

/// A font file with the widths and pictures of the characters used so far.
class Font {
 public:
  /// The font file of this name among the resources ("NAME.ttf" or "NAME.ttc"), else the game's own font.
  /// Where that is missing too, one log line tells, and the font has no characters.
  static Font& named(const std::string& name);

  /// In parts of the font's size; 0 for a character that the font doesn't have.
  float advance(char32_t character);
  /// From a line's top to its baseline, and from there to its end, in parts of the font's size.
  float ascent() const { return ascent_; }
  float descent() const { return descent_; }

  /// A character's coverage, rows from the top. `left` and `top` lead from the pen on the baseline to its
  /// upper left corner, `top` upwards.
  struct Glyph {
    int left = 0, top = 0, width = 0, height = 0;
    std::vector<uint8_t> coverage;
  };
  /// `size` and `outline` in pixels; with an outline the character is that much bolder on all sides. Valid
  /// until the next call.
  const Glyph& glyph(char32_t character, float size, float outline = 0);

  ~Font();

 private:
  explicit Font(const std::string& path);
  struct Face;
  std::unique_ptr<Face> face_;
  float ascent_ = 0, descent_ = 0;
  std::unordered_map<char32_t, float> advances_;
  std::unordered_map<uint64_t, Glyph> glyphs_;
  size_t glyphBytes_ = 0;
};

}  // namespace eng
