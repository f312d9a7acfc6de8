/*
 * Looks fonts up by name and turns their outlines into advances and coverage pictures with
 * FreeType. named() keeps one entry a name and falls back to the game's own font, then to the
 * system's. Advances are kept in parts of the size, so measuring leaves the face's pixel size
 * alone; glyph() sets that size and keeps its pictures by character, size and outline.
 */
#include "engine/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include <cmath>
#include <map>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace eng {

namespace {

constexpr const char* kOwnFont = "HYb1gj";
/// Where the system keeps the same font, for a resource set without it.
constexpr const char* kSystemFont = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";
constexpr size_t kGlyphBytes = 4 << 20;

std::map<std::string, std::shared_ptr<Font>>& fonts() {
  static std::map<std::string, std::shared_ptr<Font>> fonts;
  return fonts;
}

FT_Library library() {
  // Statics end in reverse order, so this one must be made before the map in fonts(): faces have
  // to be released before their library.
  static const struct Library {
    Library() { FT_Init_FreeType(&handle); }
    ~Library() { FT_Done_FreeType(handle); }
    FT_Library handle = nullptr;
  } library;
  return library.handle;
}

std::string findFile(const std::string& name) {
  for (const char* ending : {".ttf", ".ttc"}) {
    if (const std::string path = files::fullPath(name + ending); !path.empty()) return path;
  }
  return {};
}

FT_F26Dot6 toFixed(float pixels) {
  // FreeType counts 64ths of a pixel: 12.5 becomes 800.
  return std::lround(pixels * 64);
}

}  // namespace

struct Font::Face {
  FT_Face handle = nullptr;
  FT_F26Dot6 size = 0;

  explicit Face(const std::string& path) {
    if (FT_New_Face(library(), path.c_str(), 0, &handle) != 0) handle = nullptr;
    if (handle && FT_IS_SCALABLE(handle)) return;
    log("font %s can't be read", path.c_str());
    FT_Done_Face(handle);
    handle = nullptr;
  }
  ~Face() { FT_Done_Face(handle); }
};

Font::Font(const std::string& path) : face_(path.empty() ? nullptr : new Face(path)) {
  if (face_ && !face_->handle) face_ = nullptr;
  if (!face_) return;
  const float em = face_->handle->units_per_EM;
  ascent_ = face_->handle->ascender / em;
  // FreeType's descender is negative below the baseline. With 2000 units an em, 1800 and -400 give
  // 0.9 and 0.2.
  descent_ = -face_->handle->descender / em;
}

Font::~Font() = default;

Font& Font::named(const std::string& name) {
  library();  // outlives the fonts
  // The reference survives the nested named() call below, because a map's entries don't move.
  auto& known = fonts()[name];
  if (known) return *known;
  const std::string path = findFile(name);
  if (!path.empty()) known.reset(new Font(path));
  if (known && known->face_) return *known;
  if (name != kOwnFont) {
    Font& own = named(kOwnFont);
    // The missing name shares the own font's entry, so its next lookup ends at once.
    known = fonts()[kOwnFont];
    return own;
  }
  known.reset(new Font(kSystemFont));
  return *known;
}

float Font::advance(char32_t character) {
  const auto known = advances_.find(character);
  if (known != advances_.end()) return known->second;
  FT_Fixed units = 0;
  if (face_) {
    const FT_UInt index = FT_Get_Char_Index(face_->handle, character);
    if (index != 0) FT_Get_Advance(face_->handle, index, FT_LOAD_NO_SCALE, &units);
  }
  // A character that the font lacks is kept as 0. For others, 1024 units of 2048 become 0.5, thus
  // 10 at size 20.
  return advances_[character] = face_ ? float(units) / face_->handle->units_per_EM : 0;
}

const Font::Glyph& Font::glyph(char32_t character, float size, float outline) {
  static const Glyph kNone;
  const FT_F26Dot6 height = toFixed(size), border = toFixed(outline);
  // The character starts at bit 42, above 22 bits of size and 20 bits of outline. Sizes that round
  // to the same 64th share a picture.
  const uint64_t key = uint64_t(character) << 42 | uint64_t(height & 0x3FFFFF) << 20 | (border & 0xFFFFF);
  const auto known = glyphs_.find(key);
  if (known != glyphs_.end()) return known->second;
  const FT_UInt index = face_ ? FT_Get_Char_Index(face_->handle, character) : 0;
  if (index == 0 || height <= 0) return kNone;

  const FT_Face face = face_->handle;
  if (face_->size != height) {
    if (FT_Set_Char_Size(face, 0, height, 72, 72) != 0) return kNone;
    face_->size = height;
  }
  FT_Glyph picture;
  if (FT_Load_Glyph(face, index, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT) != 0) return kNone;
  if (FT_Get_Glyph(face->glyph, &picture) != 0) return kNone;
  if (border > 0) {
    FT_Stroker stroker;
    if (FT_Stroker_New(library(), &stroker) == 0) {
      FT_Stroker_Set(stroker, border, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
      // Takes the outer border only and frees the unstroked picture.
      FT_Glyph_StrokeBorder(&picture, stroker, false, true);
      FT_Stroker_Done(stroker);
    }
  }
  // Emptied before the new entry is made, so the reference returned stays good; those from earlier
  // calls don't.
  if (glyphBytes_ > kGlyphBytes) {
    glyphs_.clear();
    glyphBytes_ = 0;
  }
  Glyph& glyph = glyphs_[key];
  if (FT_Glyph_To_Bitmap(&picture, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
    const auto* made = reinterpret_cast<FT_BitmapGlyph>(picture);
    const FT_Bitmap& bitmap = made->bitmap;
    glyph = {made->left, made->top, int(bitmap.width), int(bitmap.rows), {}};
    for (int row = 0; row < glyph.height; ++row) {
      // Rows may be padded: pitch leads to the next one, but only width bytes are taken.
      const uint8_t* from = bitmap.buffer + row * bitmap.pitch;
      glyph.coverage.insert(glyph.coverage.end(), from, from + glyph.width);
    }
  }
  FT_Done_Glyph(picture);
  glyphBytes_ += sizeof(Glyph) + glyph.coverage.size();
  return glyph;
}

}  // namespace eng
