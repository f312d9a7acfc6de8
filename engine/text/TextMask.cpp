/*
 * Sets a text into lines and paints it as one byte of coverage a pixel. Layout finds the lines and
 * the size, which is all that measureText() needs; a TextMask also merges the glyphs into one
 * picture, whose left and top lead from the content's upper left corner, in pixels and downwards.
 * blur() may widen that picture before toImage() makes it white, while renderText() paints an
 * outline mask and a text mask into one image.
 */
#include "engine/text/TextMask.h"

#include <cmath>

#include "engine/base/Text.h"
#include "engine/scene/Director.h"
#include "engine/text/Font.h"
#include "engine/text/LineBreaker.h"

namespace eng {

namespace {

constexpr float kMostPixels = 4080;  // each way; any device takes 4096

struct Layout {
  Font& font;
  std::u32string text;
  std::vector<TextLine> lines;
  float lineHeight;
  Size size;

  Layout(const std::string& string, const TextStyle& style)
      : font(Font::named(style.font)),
        text(decodeUtf8(string)),
        lineHeight(style.size * (font.ascent() + font.descent())) {
    constexpr float kLargest = 1e5f;  // beyond it, a mistake in a file; places must fit whole numbers
    // NaN fails this test too. Such a text has no lines, and its mask stays empty.
    if (!(style.size > 0 && style.size < kLargest)) return;
    lines = breakLines(
        text, [&](char32_t c) { return font.advance(c) * style.size; }, style.box.width, true);
    for (const TextLine& line : lines) size.width = std::max(size.width, line.width);
    size.height = lineHeight * lines.size();
    if (style.box.width > 0) size.width = std::min(style.box.width, kLargest);
    if (style.box.height > 0) size.height = std::min(style.box.height, kLargest);
  }
};

/// The part of the free room that lies before the text: alignments count from 0 to 2.
template <class Alignment>
float before(Alignment align, float room) {
  // Room is negative where the text is larger than its box: -10 when centred gives -5, so it
  // sticks out equally on both sides.
  return room * int(align) / 2;
}

/// Replaces each value by the mean of those up to `radius` away.
void smooth(uint8_t* values, int count, int stride, int radius, std::vector<int>& sums) {
  // sums[i] is the total of the first i values, so a window costs one subtraction whatever its
  // radius, and values can be overwritten on the way.
  sums.assign(count + 1, 0);
  for (int i = 0; i < count; ++i) sums[i + 1] = sums[i] + values[i * stride];
  for (int i = 0; i < count; ++i) {
    const int sum = sums[std::min(count, i + radius + 1)] - sums[std::max(0, i - radius)];
    // What lies beyond the ends counts as 0 and the divisor stays whole, so edges fade: 0, 90, 0
    // with radius 1 become 30, 30, 30.
    values[i * stride] = uint8_t(sum / (2 * radius + 1));
  }
}

}  // namespace

Size measureText(const std::string& text, const TextStyle& style) {
  return Layout(text, style).size;
}

TextMask::TextMask(const std::string& string, const TextStyle& style, float scale, float outline)
    : scale(scale) {
  const Layout layout(string, style);
  // A line that lies outside its box by more than half isn't shown.
  const float first =
      before(style.verticalAlign, layout.size.height - layout.lineHeight * layout.lines.size());
  struct Placed {
    TextLine line;
    float x, y;
  };
  std::vector<Placed> lines;
  float minX = 0, maxX = 0, minY = 0, maxY = 0;
  for (const TextLine& line : layout.lines) {
    const float x = before(style.align, layout.size.width - line.width);
    const float y = first + layout.lineHeight * (&line - layout.lines.data());
    const float middle = y + layout.lineHeight / 2;
    if (middle < 0 || middle > layout.size.height) continue;
    minX = lines.empty() ? x : std::min(minX, x);
    minY = lines.empty() ? y : minY;
    maxX = std::max(maxX, x + line.width);
    maxY = y + layout.lineHeight;
    lines.push_back({line, x, y});
  }
  if (lines.empty()) return;

  // Some characters reach beyond their own width.
  const float border = outline + style.size / 8;
  // The parameter serves the rest of the constructor and the member serves callers, so both are
  // lowered. A text 3000 points wide with its borders gets 1.36 instead of 2.
  this->scale = scale =
      std::min(scale, kMostPixels / std::max(maxX - minX + 2 * border, maxY - minY + 2 * border));
  left = int(std::floor((minX - border) * scale));
  top = int(std::floor((minY - border) * scale));
  // Few sizes, so that most changes of a text find a texture that fits.
  const auto roundUp = [](float pixels) { return (int(std::ceil(pixels)) + 15) / 16 * 16; };
  // Rounding left down can add a pixel to the limit: 4080.5 becomes 4081, then 4096.
  width = roundUp((maxX + border) * scale - left);
  height = roundUp((maxY + border) * scale - top);
  coverage.resize(size_t(width) * height);

  for (const auto& [line, x, y] : lines) {
    const int baseline = int(std::lround((y + layout.font.ascent() * style.size) * scale)) - top;
    // The pen stays in points and each place is rounded by itself, so errors don't add up along
    // the line.
    float pen = x;
    for (size_t i = line.begin; i < line.end; ++i) {
      const auto& glyph = layout.font.glyph(layout.text[i], style.size * scale, outline * scale);
      const int toX = int(std::lround(pen * scale)) - left + glyph.left, toY = baseline - glyph.top;
      const int from = std::max(0, -toX), to = std::min(glyph.width, width - toX);
      for (int row = std::max(0, -toY); row < std::min(glyph.height, height - toY); ++row) {
        uint8_t* target = &coverage[size_t(toY + row) * width];
        const uint8_t* source = &glyph.coverage[size_t(row) * glyph.width];
        for (int column = from; column < to; ++column) {
          // The larger value wins: a sum could overflow where neighbours or their outlines
          // overlap.
          target[toX + column] = std::max(target[toX + column], source[column]);
        }
      }
      pen += layout.font.advance(layout.text[i]) * style.size;
    }
  }
}

void TextMask::blur(float points) {
  // Each of the two rounds reaches radius pixels further: 4 points at scale 2 give a radius of 4
  // and a border of 8.
  const int radius = int(std::lround(points * scale / 2));
  if (radius <= 0 || coverage.empty()) return;
  const int border = 2 * radius;  // two rounds
  std::vector<uint8_t> larger(size_t(width + 2 * border) * (height + 2 * border));
  for (int row = 0; row < height; ++row) {
    std::copy_n(&coverage[size_t(row) * width], width,
                &larger[size_t(row + border) * (width + 2 * border) + border]);
  }
  coverage.swap(larger);
  // The origin moves out with the border, so the text keeps its place.
  left -= border;
  top -= border;
  width += 2 * border;
  height += 2 * border;
  std::vector<int> sums;
  // The first round makes an edge a straight ramp, the second rounds off its ends.
  for (int round = 0; round < 2; ++round) {
    for (int row = 0; row < height; ++row) smooth(&coverage[size_t(row) * width], width, 1, radius, sums);
    for (int column = 0; column < width; ++column) smooth(&coverage[column], height, width, radius, sums);
  }
}

Image TextMask::toImage() const {
  Image image{width, height, std::vector<uint8_t>(coverage.size() * 4)};
  uint8_t* pixel = image.pixels.data();
  for (const uint8_t value : coverage) {
    // White multiplied by its alpha, so all four bytes are the coverage.
    for (int i = 0; i < 4; ++i) *pixel++ = value;
  }
  return image;
}

Image renderText(const std::string& text, const TextStyle& style) {
  const float scale = Director::shared()->getContentScaleFactor();
  const Size size = measureText(text, style);
  Image image;
  if (size.width <= 0 || size.height <= 0) return image;
  const int border = int(std::ceil(style.outline * scale));
  image.width = int(std::ceil(size.width * scale)) + 2 * border;
  image.height = int(std::ceil(size.height * scale)) + 2 * border;
  image.pixels.resize(size_t(image.width) * image.height * 4);
  const auto paint = [&](const TextMask& mask, Color color) {
    const int parts[] = {color.r, color.g, color.b, 255};
    for (int y = 0; y < mask.height; ++y) {
      for (int x = 0; x < mask.width; ++x) {
        // With mask.left -3 and a border of 2, column 0 falls at -1 and is dropped; column 1 is
        // the image's first.
        const int toX = x + mask.left + border, toY = y + mask.top + border;
        if (toX < 0 || toX >= image.width || toY < 0 || toY >= image.height) continue;
        const int covered = mask.coverage[size_t(y) * mask.width + x];
        uint8_t* pixel = &image.pixels[(size_t(toY) * image.width + toX) * 4];
        // The old pixel shows through by what isn't covered: white at 51 over opaque black gives
        // 51, with alpha 255.
        for (int i = 0; i < 4; ++i)
          pixel[i] = uint8_t((parts[i] * covered + pixel[i] * (255 - covered)) / 255);
      }
    }
  };
  // The outline mask fills the whole bolder character, so the text must be painted over it.
  if (style.outline > 0) paint(TextMask(text, style, scale, style.outline), style.outlineColor);
  paint(TextMask(text, style, scale), colors::white);
  return image;
}

}  // namespace eng
