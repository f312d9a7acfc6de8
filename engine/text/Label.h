#pragma once

#include "engine/graphics/Sprite.h"

namespace eng {

enum class Align { Left = 0, Center = 1, Right = 2 };
enum class VerticalAlign { Top = 0, Center = 1, Bottom = 2 };

/// How a text is set. Font names other than the game's own fall back to it.
struct TextStyle {
  std::string font = "HYb1gj";
  float size = 12;
  /// Width 0 follows the text, height 0 grows with it.
  Size box;
  Align align = Align::Center;
  VerticalAlign verticalAlign = VerticalAlign::Top;
  /// Colours are white in the picture unless outlined; the node's colour tints it.
  float outline = 0;
  Color outlineColor = colors::black;
};

/// The size that a text takes in this style, without making a picture.
Size measureText(const std::string& text, const TextStyle& style);
/// The text as a picture, at the content scale.
Image renderText(const std::string& text, const TextStyle& style);

/// A text drawn from the TTF font. Its content size is right as soon as the text is set.
class Label : public Node {
 public:
  Label();
  static Label* create(const std::string& text, float size);
  static Label* create(const std::string& text, const TextStyle& style);
  virtual bool init(const std::string& text, const TextStyle& style);

  virtual void setString(const std::string& text);
  const std::string& getString() const { return text_; }
  void setStyle(const TextStyle& style);
  const TextStyle& getStyle() const { return style_; }
  void setFontSize(float size);
  void setBox(Size box);
  void setAlign(Align align);
  void setVerticalAlign(VerticalAlign align);
  void setShadow(Vec2 offset, float opacity, float blur, Color color = colors::black);
  void removeShadow();

  void draw(Renderer& renderer, const Transform& toWorld, float opacity) override;

 private:
  void refresh();

  std::string text_;
  TextStyle style_;
  struct Shadow {
    Vec2 offset;
    float opacity = 0, blur = 0;
    Color color;
  } shadow_;
  Ref<Texture> texture_, shadowTexture_;
};

}  // namespace eng
