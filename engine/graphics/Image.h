#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace eng {

/// A decoded picture: RGBA, 8 bits each, premultiplied, rows from the top.
struct Image {
  /// A few bytes can announce a picture that no memory holds.
  static constexpr size_t kMostPixels = 8192 * 4096;

  int width = 0, height = 0;
  std::vector<uint8_t> pixels;

  /// PNG or JPEG, told by the content. False, with a log line, for anything else; the image stays as it was.
  bool load(const std::string& file, size_t mostPixels = kMostPixels);
  bool decode(const std::string& bytes, const std::string& nameForLog, size_t mostPixels = kMostPixels);
  /// As PNG, without alpha unless told. False, with a log line, where it can't be written.
  bool save(const std::string& path, bool withAlpha = false) const;
};

}  // namespace eng
