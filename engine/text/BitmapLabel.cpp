#include "engine/text/BitmapLabel.h"

#include "engine/base/Text.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Director.h"
#include "engine/text/BitmapFont.h"
#include "engine/text/Font.h"
#include "engine/text/LineBreaker.h"

namespace eng {

// As the glyphs of the bitmap fonts have it.
static constexpr float kOutline = 0.95f;
static constexpr float kShadowOpacity = 0.6f;
static constexpr Color kOutlineColor{56, 30, 12};

BitmapLabel::BitmapLabel() {
  setAnchorPoint(0.5f, 0.5f);
}

BitmapLabel* BitmapLabel::create(const std::string& text, const std::string& fontFile, float width,
                                 Align align) {
  return eng::create<BitmapLabel>(text, fontFile, width, align);
}

bool BitmapLabel::init(const std::string& text, const std::string& fontFile, float width, Align align) {
  fontFile_ = fontFile;
  width_ = width;
  align_ = align;
  // Comes last, since the layout that it starts reads the fields above.
  setString(text);
  return true;
}

void BitmapLabel::setString(const std::string& text) {
  if (text == text_) return;
  text_ = text;
  layout();
}

void BitmapLabel::setFont(const std::string& fontFile) {
  fontFile_ = fontFile;
  layout();
}

void BitmapLabel::setShadow(Vec2 offset) {
  shadow_ = offset;
  layout();
}

void BitmapLabel::layout() {
  glyphs_.clear();
  standIns_.clear();
  setContentSize({});
  const BitmapFont* font = text_.empty() ? nullptr : BitmapFont::find(fontFile_);
  if (!font) return;

  const float point = 1 / Director::shared()->getContentScaleFactor();
  const std::u32string text = decodeUtf8(text_);
  const auto find = [&](char32_t c) {
    const auto found = font->glyphs.find(c);
    return found == font->glyphs.end() ? nullptr : &found->second;
  };
  TextStyle standIn;
  Font& outlines = Font::named(standIn.font);
  standIn.size = font->lineHeight * point / (outlines.ascent() + outlines.descent());
  standIn.outline = kOutline;
  standIn.outlineColor = kOutlineColor;
  // The pen below must move by the same amounts as breakLines() measures here, or the alignment
  // would be off.
  const auto advance = [&](char32_t c) {
    const auto* glyph = find(c);
    return glyph ? glyph->advance * point : outlines.advance(c) * standIn.size;
  };
  const std::vector<TextLine> lines = breakLines(text, advance, width_, false);
  Size size{width_, font->lineHeight * point * lines.size()};
  for (const TextLine& line : lines) size.width = std::max(size.width, line.width);
  setContentSize(size);

  std::vector<Texture*> pages;
  for (const std::string& page : font->pages) pages.push_back(TextureCache::shared()->add(page));
  float top = size.height;
  for (const TextLine& line : lines) {
    // Align counts 0, 1, 2, so 40 points of free room put the pen at 0, 20 or 40.
    float pen = (size.width - line.width) * int(align_) / 2;
    for (size_t i = line.begin; i < line.end; ++i) {
      const auto* glyph = find(text[i]);
      if (!glyph) {
        Label* label = Label::create(encodeUtf8(text.substr(i, 1)), standIn);
        label->setAnchorPoint(0, 1);
        label->setPosition(pen, top);
        if (shadow_ != Vec2{}) label->setShadow(shadow_, kShadowOpacity, 0);
        standIns_.push_back(label);
        pen += advance(text[i]);
        continue;
      }
      Texture* page = pages[glyph->page];
      const Rect& from = glyph->place;
      // A glyph without width or picture only moves the pen.
      if (page && from.width > 0) {
        const float wide = page->getPixelsWide(), high = page->getPixelsHigh();
        // Pictures count y downwards and the label upwards, so the source starts at the lower edge
        // with a negative height: y 10 and height 20 in a picture of 100 rows give 0.3 and -0.2.
        glyphs_.push_back({page,
                           {pen + glyph->left * point, top - (glyph->top + from.height) * point,
                            from.width * point, from.height * point},
                           {from.x / wide, from.maxY() / high, from.width / wide, -from.height / high}});
      }
      pen += glyph->advance * point;
    }
    top -= font->lineHeight * point;
  }
}

void BitmapLabel::draw(Renderer& renderer, const Transform& toWorld, float opacity) {
  const auto show = [&](Vec2 offset, Tint tint) {
    for (const Placed& glyph : glyphs_) {
      const Rect place(glyph.place.origin() + offset, glyph.place.size());
      if (!renderer.isVisible(toWorld, place)) continue;
      setQuad(renderer.add(glyph.texture, Blend::Normal, 1), toWorld, place, tint, {}, glyph.source);
    }
  };
  if (shadow_ != Vec2{}) show(shadow_, {colors::black, opacity * kShadowOpacity});
  show({}, {getColor(), opacity});
  for (Label* label : standIns_) {
    label->setColor(getColor());
    label->visit(renderer, toWorld, opacity);
  }
}

}  // namespace eng
