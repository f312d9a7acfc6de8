#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace eng {

/// A decoded picture: RGBA, 8 bits each, premultiplied, rows from the top.
struct Image {
  int width = 0, height = 0;
  std::vector<uint8_t> pixels;

  /// PNG or JPEG, told by the content. False, with a log line, for anything else; the image stays as it was.
  bool load(const std::string& file);
  bool decode(const std::string& bytes, const std::string& nameForLog);
  /// As PNG, without alpha unless told. False, with a log line, where it can't be written.
  bool save(const std::string& path, bool withAlpha = false) const;
};

}  // namespace eng
