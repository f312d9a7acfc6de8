#pragma once

#include "engine/text/Label.h"

namespace eng {

/// A text drawn from a bitmap font; characters that it lacks come from the TTF font. It wraps at `width`, but
/// a word that is wider stays whole and widens the label.
class BitmapLabel : public Node {
 public:
  BitmapLabel();
  static BitmapLabel* create(const std::string& text, const std::string& fontFile, float width = 0,
                             Align align = Align::Left);
  virtual bool init(const std::string& text, const std::string& fontFile, float width, Align align);

  virtual void setString(const std::string& text);
  const std::string& getString() const { return text_; }
  void setFont(const std::string& fontFile);
  const std::string& getFont() const { return fontFile_; }
  /// A dark copy of the text behind it; none at (0, 0).
  void setShadow(Vec2 offset);

  void draw(Renderer& renderer, const Transform& toWorld, float opacity) override;

 private:
  void layout();

  std::string text_, fontFile_;
  float width_ = 0;
  Align align_ = Align::Left;
  Vec2 shadow_;
  struct Placed {
    Ref<Texture> texture;
    Rect place;   // points, lower left
    Rect source;  // part of the texture, 0 to 1; upwards
  };
  std::vector<Placed> glyphs_;
  std::vector<Ref<Label>> standIns_;  // for what the font lacks
};

}  // namespace eng
