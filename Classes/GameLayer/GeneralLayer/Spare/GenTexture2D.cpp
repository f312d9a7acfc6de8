#include "GameLayer/GeneralLayer/Spare/GenTexture2D.h"

using namespace eng;

bool GenTexture2D::initWithString(const std::string& text, const std::string& fontName, float fontSize,
                                  Texture* other) {
  return initWithString(text, {}, Align::Center, fontName, fontSize, other);
}

bool GenTexture2D::initWithString(const std::string& text, Size box, Align align, const std::string& fontName,
                                  float fontSize, Texture* other) {
  const Image image = renderText(text, {fontName, fontSize, box, align, VerticalAlign::Center});
  return init(image) && (!other || other->init(image));
}
