/*
 * Gets glyphs from a FreeType face in two forms: as SVG path data for a line of text, and as a
 * page of bitmaps with a list of their places and metrics. Both methods share the one face and
 * change its size, so each sets the size it needs before loading any glyph.
 */
#include "tools/pack/Font.h"

#include FT_OUTLINE_H

#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>

#include "engine/base/Text.h"

namespace pack {

Font::Font(const std::string& file) {
  if (FT_Init_FreeType(&library_) || FT_New_Face(library_, file.c_str(), 0, &face_))
    throw std::runtime_error("can't read the font " + file);
}

Font::~Font() {
  FT_Done_Face(face_);
  FT_Done_FreeType(library_);
}

std::string Font::path(const std::string& text, float size, float& width) {
  constexpr int kFine = 8;  // the outline is taken at a larger size, so that no corner is rounded off
  // Collects the path data while FreeType walks an outline. `x` is where the present glyph starts;
  // y changes its sign because font outlines point up and SVG points down.
  struct Pen {
    std::ostringstream out;
    float x = 0, scale = 1;
    Pen& point(const FT_Vector* p) {
      out << x + p->x * scale << ' ' << -p->y * scale << ' ';
      return *this;
    }
  } pen;
  // FreeType counts in 1/64 units, here at eight times the size. At size 10 the em is 5120 units,
  // and 5120 / 512 gives 10 again.
  pen.scale = 1.f / 64 / kFine;
  FT_Outline_Funcs draw{};
  // FreeType hands the pen back as a void pointer; the 0 that ends each callback tells it to go
  // on.
  draw.move_to = [](const FT_Vector* to, void* p) {
    return static_cast<Pen*>(p)->out << 'M', static_cast<Pen*>(p)->point(to), 0;
  };
  draw.line_to = [](const FT_Vector* to, void* p) {
    return static_cast<Pen*>(p)->out << 'L', static_cast<Pen*>(p)->point(to), 0;
  };
  draw.conic_to = [](const FT_Vector* c, const FT_Vector* to, void* p) {
    return static_cast<Pen*>(p)->out << 'Q', static_cast<Pen*>(p)->point(c).point(to), 0;
  };
  draw.cubic_to = [](const FT_Vector* a, const FT_Vector* b, const FT_Vector* to, void* p) {
    return static_cast<Pen*>(p)->out << 'C', static_cast<Pen*>(p)->point(a).point(b).point(to), 0;
  };
  FT_Set_Char_Size(face_, 0, FT_F26Dot6(size * 64 * kFine), 72, 72);
  for (char32_t c : eng::decodeUtf8(text)) {
    // A glyph that can't be loaded is left out and takes no width.
    if (FT_Load_Char(face_, c, FT_LOAD_NO_BITMAP | FT_LOAD_NO_HINTING)) continue;
    FT_Outline_Decompose(&face_->glyph->outline, &draw, &pen);
    pen.x += float(face_->glyph->advance.x) / 64 / kFine;
  }
  width = pen.x;
  return pen.out.str();
}

void Font::writeBitmapFont(const std::string& base, int size, const std::set<char32_t>& characters,
                           Look look) {
  constexpr int kRim = 3, kWidth = 1024;
  FT_Set_Pixel_Sizes(face_, 0, FT_UInt(size));
  int baseline = int(face_->size->metrics.ascender >> 6);
  std::string picture = std::filesystem::path(base).filename().string() + ".png";
  std::ofstream list(base + ".fnt");
  list << "font " << (face_->size->metrics.height >> 6) << "\npage " << picture << '\n';

  const Color ink = look == Look::Brown ? Color{120, 62, 20, 255} : Color{255, 255, 255, 255};
  Image page(kWidth, 0);
  int x = 0, y = 0;
  for (char32_t c : characters) {
    // Index 0 means that the font lacks the character, which then doesn't appear in the list.
    FT_UInt index = FT_Get_Char_Index(face_, c);
    if (!index || FT_Load_Glyph(face_, index, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT)) continue;
    FT_GlyphSlot slot = face_->glyph;
    // Thickens strokes in proportion to the size: at 40 pixels this is 64 units, one whole pixel.
    FT_Outline_Embolden(&slot->outline, size * 64 / 40);
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL)) continue;
    const FT_Bitmap& glyph = slot->bitmap;
    int width = int(glyph.width) + 2 * kRim, height = int(glyph.rows) + 2 * kRim;
    // A full row wraps to below everything placed so far. The page grows only downwards at a
    // constant width, so resizing leaves the pixels already drawn in place.
    if (x + width > kWidth) x = 0, y = page.height;
    if (y + height > page.height) {
      page.height = y + height;
      page.pixels.resize(size_t(kWidth) * page.height, Color{0, 0, 0, 0});
    }
    for (int row = 0; row < int(glyph.rows); ++row)
      for (int column = 0; column < int(glyph.width); ++column) {
        uint8_t a = glyph.buffer[row * glyph.pitch + column];
        const auto part = [a](int value) { return uint8_t(value * a / 255); };
        page.at(x + kRim + column, y + kRim + row) = {part(ink.r), part(ink.g), part(ink.b), a};
      }
    // Place and size include the rim, so both offsets are reduced by it: with a baseline of 30 and
    // a bitmap top of 22, the glyph is drawn 30 - 22 - 3 = 5 below the line's top.
    list << "glyph " << uint32_t(c) << ' ' << x << ' ' << y << ' ' << width << ' ' << height << ' '
         << slot->bitmap_left - kRim << ' ' << baseline - slot->bitmap_top - kRim << ' '
         << (slot->advance.x >> 6) + 1 << '\n';
    x += width;
  }
  if (!list.flush()) throw std::runtime_error("can't write " + base + ".fnt");
  // Outlines the finished page in one go; the 3 empty pixels around each glyph leave room for it.
  if (look == Look::Rimmed) page.outline(1.9f, {56, 30, 12, 255});
  page.savePng(base + ".png");
}

}  // namespace pack
