#pragma once

#include <string>

#include "engine/text/Label.h"

/// A texture that shows a text. Both initialisers give the same picture to `other`, if there is one, and are
/// false where the text can't be drawn.
class GenTexture2D : public eng::Texture {
 public:
  bool initWithString(const std::string& text, const std::string& fontName, float fontSize,
                      eng::Texture* other = nullptr);
  /// In a box, half-way up.
  bool initWithString(const std::string& text, eng::Size box, eng::Align align, const std::string& fontName,
                      float fontSize, eng::Texture* other = nullptr);
};
