#include "GameLayer/GeneralLayer/LabelTTFAutoResize.h"

#include "engine/scene/Director.h"

using namespace eng;

LabelTTFAutoResize* LabelTTFAutoResize::create(const std::string& text, const std::string& fontName,
                                               float fontSize, Size box, Align align,
                                               VerticalAlign verticalAlign) {
  return eng::create<LabelTTFAutoResize>(text, TextStyle{fontName, fontSize, box, align, verticalAlign});
}

LabelTTFAutoResize* LabelTTFAutoResize::create(const std::string& text, Size box, Align align,
                                               const std::string& fontName, float fontSize) {
  return create(text, fontName, fontSize, box, align, VerticalAlign::Top);
}

LabelTTFAutoResize* LabelTTFAutoResize::create(const std::string& text, const std::string& fontName,
                                               float fontSize) {
  return create(text, {}, Align::Center, fontName, fontSize);
}

bool LabelTTFAutoResize::init(const std::string& text, const TextStyle& style) {
  const float factor = Director::shared()->getWinSize().width / 320;
  TextStyle larger = style;
  larger.size = (style.size > 0 ? style.size : 12) * factor;
  larger.box = style.box * factor;
  setScale(1 / factor);
  return Label::init(text, larger);
}

void LabelTTFAutoResize::TextShadow(Color color, float right, float down) {
  shadowColor_ = color;
  shadowOffset_ = {right, -down};
  EnableShadow(true);
}

void LabelTTFAutoResize::EnableShadow(bool enable) {
  setShadow(shadowOffset_, enable ? 1 : 0, 0, shadowColor_);
}

void LabelTTFAutoResize::EnableInvertedShadow(float radius, Color color) {
  EnableShadow(false);
  setOutline(radius, color);
}

void LabelTTFAutoResize::DisableInvertedShadow() {
  setOutline(0);
}
