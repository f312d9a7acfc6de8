/*
 * Reads bitmap fonts from text files whose lines start with font, page or glyph, and keeps them
 * while the process runs. find() lets parse() fill a local font and stores it only on success, so
 * a broken file is read again at the next call.
 */
#include "engine/text/BitmapFont.h"

#include <map>
#include <sstream>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace eng {

namespace {

bool parse(const std::string& content, const std::string& folder, BitmapFont& font) {
  std::istringstream lines(content);
  for (std::string line; std::getline(lines, line);) {
    std::istringstream words(line);
    std::string kind;
    words >> kind;
    if (kind == "font") {
      words >> font.lineHeight;
    } else if (kind == "page") {
      std::string picture;
      words >> picture;
      font.pages.push_back(folder + picture);
    } else if (kind == "glyph") {
      uint32_t character;
      BitmapFont::Glyph glyph;
      Rect& place = glyph.place;
      words >> character >> place.x >> place.y >> place.width >> place.height >> glyph.left >> glyph.top >>
          glyph.advance;
      if (font.pages.empty()) return false;
      // A glyph lies on the page named last before it, so the order of lines counts.
      glyph.page = font.pages.size() - 1;
      font.glyphs[character] = glyph;
    }
    // Missing or malformed numbers end here, and so does an empty line, as it has no first word.
    if (!words) return false;
  }
  return font.lineHeight > 0;
}

}  // namespace

const BitmapFont* BitmapFont::find(const std::string& file) {
  static std::map<std::string, BitmapFont> fonts;
  const auto known = fonts.find(file);
  if (known != fonts.end()) return &known->second;
  std::string content;
  BitmapFont font;
  if (!files::read(file, content)) {
    log("font \"%s\" is missing", file.c_str());
    return nullptr;
  }
  if (!parse(content, file.substr(0, file.rfind('/') + 1), font)) {
    log("font \"%s\" is broken", file.c_str());
    return nullptr;
  }
  // A map's entries don't move, so pointers given out earlier stay valid.
  return &(fonts[file] = std::move(font));
}

}  // namespace eng
