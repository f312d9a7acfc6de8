#pragma once

#include "engine/text/Label.h"

namespace eng {

/// A text's coverage, rows from the top, at `scale` pixels a point. It spans what the text covers, not its
/// box: `left` and `top` lead from the upper left corner of the text's content to that of the mask, in
/// pixels, `top` downwards.
struct TextMask {
  int left = 0, top = 0, width = 0, height = 0;
  float scale = 1;
  std::vector<uint8_t> coverage;

  TextMask() = default;
  /// With an outline (in points) the characters are that much bolder. A text too large for a texture comes at
  /// a smaller scale.
  TextMask(const std::string& text, const TextStyle& style, float scale, float outline = 0);

  /// Fades the edges over this many points.
  void blur(float points);
  /// White where the text is.
  Image toImage() const;
};

}  // namespace eng
