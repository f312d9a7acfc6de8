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
  /// In points, around the characters; it takes no room. The text itself has the node's colour.
  float outline = 0;
  Color outlineColor = colors::black;
};

/// The size that a text takes in this style, without making a picture.
Size measureText(const std::string& text, const TextStyle& style);
/// The text in white as a picture of its content size (and its outline), at the content scale.
Image renderText(const std::string& text, const TextStyle& style);

/// A text drawn from the TTF font. Its content size is right as soon as the text is set. Its picture is made
/// when it is first drawn, at the size at which the player sees it, so that it is sharp in every window.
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
  void setBox(Size box);
  void setAlign(Align align);
  void setVerticalAlign(VerticalAlign align);
  /// Around the characters, in points; none at 0.
  void setOutline(float width, Color color = colors::black);
  /// Opacity from 0 to 1; `blur` is the width, in points, over which the shadow's edge fades.
  void setShadow(Vec2 offset, float opacity, float blur, Color color = colors::black);

  void draw(Renderer& renderer, const Transform& toWorld, float opacity) override;

 private:
  struct Picture {
    Ref<Texture> texture;
    Rect place;  // in points of the label
  };
  struct Shadow {
    Vec2 offset;
    float opacity = 0, blur = 0;
    Color color;
  };
  void refresh();
  void makePictures(float scale);
  void makePicture(Picture& picture, float scale, float outline, float blur) const;

  std::string text_;
  TextStyle style_;
  Shadow shadow_;
  Picture textPicture_, outlinePicture_, shadowPicture_;
  float pictureScale_ = 0, lastScale_ = 0;  // pixels a point; 0: to be made
};

}  // namespace eng
