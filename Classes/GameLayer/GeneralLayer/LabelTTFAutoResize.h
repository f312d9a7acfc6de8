#pragma once

#include "engine/text/Label.h"

/// The text label of nearly every screen. A text of 12 points is laid out at 12 × f points, f being the
/// window's width ÷ 320, and the label is scaled by 1 ÷ f: it takes its content size × its scale in its
/// parent.
class LabelTTFAutoResize : public eng::Label {
 public:
  /// A size of 0 means 12. A box's height of 0 grows with the text.
  static LabelTTFAutoResize* create(const std::string& text, const std::string& fontName, float fontSize,
                                    eng::Size box, eng::Align align, eng::VerticalAlign verticalAlign);
  static LabelTTFAutoResize* create(const std::string& text, eng::Size box, eng::Align align,
                                    const std::string& fontName, float fontSize);
  static LabelTTFAutoResize* create(const std::string& text, const std::string& fontName, float fontSize);
  bool init(const std::string& text, const eng::TextStyle& style) override;

  /// A shadow this far right of the text and below it, in points of the label.
  void TextShadow(eng::Color color, float right, float down);
  /// Shows the shadow as it was last set, or hides it.
  void EnableShadow(bool enable);
  /// An outline, in points of the label; it takes the shadow's place.
  void EnableInvertedShadow(float radius, eng::Color color);
  void DisableInvertedShadow();

 private:
  eng::Color shadowColor_{64, 64, 64};
  eng::Vec2 shadowOffset_{1, -1};
};
