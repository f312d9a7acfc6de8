#include "engine/graphics/Image.h"

#include <SDL_image.h>

#include <cstdio>
#include <memory>
#include <mutex>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace eng {

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

size_t bigEndian(const std::string& bytes, size_t at, int count) {
  size_t value = 0;
  while (count--) value = value << 8 | (at < bytes.size() ? uint8_t(bytes[at]) : 0), ++at;
  return value;
}

/// The number of pixels that the file's header announces; 0 where it is neither PNG nor JPEG.
size_t announcedPixels(const std::string& bytes) {
  if (bytes.starts_with("\x89PNG")) return bigEndian(bytes, 16, 4) * bigEndian(bytes, 20, 4);
  if (!bytes.starts_with("\xff\xd8\xff")) return 0;
  for (size_t at = 2; at + 4 < bytes.size(); at += 2 + bigEndian(bytes, at + 2, 2)) {
    while (at + 4 < bytes.size() && uint8_t(bytes[at + 1]) == 0xff) ++at;  // filling
    const size_t marker = bigEndian(bytes, at + 1, 1);
    const bool isFrame =
        marker >= 0xc0 && marker <= 0xcf && marker != 0xc4 && marker != 0xc8 && marker != 0xcc;
    if (isFrame) return bigEndian(bytes, at + 5, 2) * bigEndian(bytes, at + 7, 2);
  }
  return 0;
}

}  // namespace

bool Image::load(const std::string& file, size_t mostPixels) {
  std::string bytes;
  if (!files::read(file, bytes)) {
    log("picture \"%s\" is missing", file.c_str());
    return false;
  }
  return decode(bytes, file, mostPixels);
}

bool Image::decode(const std::string& bytes, const std::string& nameForLog, size_t mostPixels) {
  static std::once_flag started;  // workers decode too
  std::call_once(started, [] { IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG); });

  const size_t announced = announcedPixels(bytes);
  if (announced == 0 || announced > mostPixels) {
    log("picture \"%s\" %s", nameForLog.c_str(), announced ? "is too large" : "is neither PNG nor JPEG");
    return false;
  }
  const Surface decoded(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1), SDL_FreeSurface);
  const Surface rgba(decoded ? SDL_ConvertSurfaceFormat(decoded.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr,
                     SDL_FreeSurface);
  if (!rgba) {
    log("picture \"%s\" is broken: %s", nameForLog.c_str(), SDL_GetError());
    return false;
  }
  width = rgba->w;
  height = rgba->h;
  pixels.resize(size_t(width) * height * 4);
  uint8_t* to = pixels.data();
  for (int y = 0; y < height; ++y) {
    const uint8_t* from = static_cast<const uint8_t*>(rgba->pixels) + size_t(y) * rgba->pitch;
    for (int x = 0; x < width; ++x, from += 4, to += 4) {
      const int alpha = from[3];
      for (int i = 0; i < 3; ++i) to[i] = uint8_t((from[i] * alpha + 127) / 255);
      to[3] = uint8_t(alpha);
    }
  }
  return true;
}

bool Image::save(const std::string& path, bool withAlpha) const {
  const int depth = withAlpha ? 4 : 3;
  std::vector<uint8_t> plain;
  plain.reserve(pixels.size());
  for (size_t i = 0; i < pixels.size(); i += 4) {
    const int alpha = pixels[i + 3];
    for (int c = 0; c < 3; ++c) {
      const int value = pixels[i + c];
      plain.push_back(uint8_t(withAlpha && alpha ? std::min(255, value * 255 / alpha) : value));
    }
    if (withAlpha) plain.push_back(uint8_t(alpha));
  }
  const Surface surface(
      SDL_CreateRGBSurfaceWithFormatFrom(plain.data(), width, height, depth * 8, width * depth,
                                         withAlpha ? SDL_PIXELFORMAT_RGBA32 : SDL_PIXELFORMAT_RGB24),
      SDL_FreeSurface);
  const std::string unfinished = path + ".part";
  if (surface && IMG_SavePNG(surface.get(), unfinished.c_str()) == 0 &&
      std::rename(unfinished.c_str(), path.c_str()) == 0) {
    return true;
  }
  log("picture \"%s\" can't be written: %s", path.c_str(), SDL_GetError());
  std::remove(unfinished.c_str());
  return false;
}

}  // namespace eng
