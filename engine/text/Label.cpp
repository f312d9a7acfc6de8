/*
 * Measures a text at once but paints it only when drawn. Changes of text or style go through
 * refresh(), which sets the content size and zeroes pictureScale_; draw() then has makePictures()
 * paint the text and, where wanted, its outline and shadow. These pictures are stretched or remade
 * as the scale on screen changes, and shown from back to front.
 */
#include "engine/text/Label.h"

#include <cmath>

#include "engine/graphics/Renderer.h"
#include "engine/scene/Director.h"
#include "engine/text/TextMask.h"

namespace eng {

Label::Label() {
  setAnchorPoint(0.5f, 0.5f);
}

Label* Label::create(const std::string& text, float size) {
  TextStyle style;
  style.size = size;
  return create(text, style);
}

Label* Label::create(const std::string& text, const TextStyle& style) {
  return eng::create<Label>(text, style);
}

bool Label::init(const std::string& text, const TextStyle& style) {
  // Style first: setString() does nothing for an empty text, yet a box gives even that a size.
  setStyle(style);
  setString(text);
  return true;
}

void Label::setString(const std::string& text) {
  if (text == text_) return;
  text_ = text;
  refresh();
}

void Label::setStyle(const TextStyle& style) {
  style_ = style;
  refresh();
}

void Label::setBox(Size box) {
  style_.box = box;
  refresh();
}

void Label::setAlign(Align align) {
  style_.align = align;
  refresh();
}

void Label::setVerticalAlign(VerticalAlign align) {
  style_.verticalAlign = align;
  refresh();
}

void Label::setOutline(float width, Color color) {
  style_.outline = width;
  style_.outlineColor = color;
  refresh();
}

void Label::setShadow(Vec2 offset, float opacity, float blur, Color color) {
  shadow_ = {offset, opacity, blur, color};
  // A shadow takes no room, so nothing is measured again.
  pictureScale_ = 0;
}

void Label::refresh() {
  setContentSize(measureText(text_, style_));
  pictureScale_ = 0;
}

void Label::makePicture(Picture& picture, float scale, float outline, float blur) const {
  TextMask mask(text_, style_, scale, outline);
  mask.blur(blur);
  const Image image = mask.toImage();
  if (!picture.texture || !picture.texture->update(image)) picture.texture = Texture::create(image);
  // The mask lowers its scale for a huge text, so mask.scale counts here. Its rows run down from
  // the top: with content height 20, scale 2, mask.top -8 and mask.height 64, the place is 32 high
  // and starts at 20 + 4 - 32 = -8.
  const float height = mask.height / mask.scale;
  picture.place = {mask.left / mask.scale, getContentSize().height - mask.top / mask.scale - height,
                   mask.width / mask.scale, height};
}

void Label::makePictures(float scale) {
  pictureScale_ = scale;
  shadowPicture_ = {};  // it may share a texture that is now painted over
  makePicture(textPicture_, scale, 0, 0);
  if (style_.outline > 0) {
    makePicture(outlinePicture_, scale, style_.outline, 0);
  } else {
    outlinePicture_ = {};
  }
  if (shadow_.opacity <= 0) return;
  if (shadow_.blur > 0) {
    makePicture(shadowPicture_, scale, style_.outline, shadow_.blur);
  } else {
    // Without blur the shadow has the shape of what casts it, so it shares that texture.
    shadowPicture_ = style_.outline > 0 ? outlinePicture_ : textPicture_;
  }
}

void Label::draw(Renderer& renderer, const Transform& toWorld, float opacity) {
  if (text_.empty()) return;
  const float pixels = Director::shared()->getPixelsPerPoint();
  // The longer axis counts, so a label stretched one way isn't too coarse.
  const float scale = pixels * std::max(std::hypot(toWorld.a, toWorld.b), std::hypot(toWorld.c, toWorld.d));
  // Written so that NaN leaves here too.
  if (!(scale > 0.01f)) return;
  const auto same = [](float a, float b) { return std::abs(a - b) < 0.0001f * a; };
  // While the label or its window grows or shrinks, the picture is only stretched.
  const bool steady = same(scale, lastScale_);
  lastScale_ = scale;
  // While the scale changes, pictures are made only if there are none, and for the label's own
  // scale alone. With 2 pixels a point, own scale 1 and a parent growing from 0.5 to 1, that gives
  // 2, which is also the final scale, so nothing is painted twice.
  if (steady ? !same(scale, pictureScale_) : pictureScale_ == 0) {
    makePictures(steady ? scale : pixels * std::max(std::abs(getScaleX()), std::abs(getScaleY())));
  }

  // Pixel on pixel the text is sharp.
  const bool upright = toWorld.b == 0 && toWorld.c == 0 && toWorld.a > 0 && toWorld.d > 0;
  const bool exact = upright && same(scale, pictureScale_);
  const Rect whole(0, 1, 1, -1);  // a texture's first row is its top
  const auto show = [&](const Picture& picture, Vec2 offset, Color color, float strength) {
    const Rect place(picture.place.origin() + offset, picture.place.size());
    if (!picture.texture || !renderer.isVisible(toWorld, place)) return;
    Vertex* corners = renderer.add(picture.texture, Blend::Normal, 1);
    if (exact) {
      const Rect seen = toWorld.bounds(place);
      // At 2 pixels a point, 10.3 becomes 20.6, then 21, then 10.5. The corner is in world points
      // by now, hence the empty transform below.
      const Vec2 corner{std::round(seen.x * pixels) / pixels, std::round(seen.y * pixels) / pixels};
      setQuad(corners, {}, {corner, seen.size()}, {color, strength}, {}, whole);
    } else {
      setQuad(corners, toWorld, place, {color, strength}, {}, whole);
    }
  };
  show(shadowPicture_, shadow_.offset, shadow_.color, opacity * shadow_.opacity);
  show(outlinePicture_, {}, style_.outlineColor, opacity);
  show(textPicture_, {}, getColor(), opacity);
}

}  // namespace eng
