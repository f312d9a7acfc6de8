#include "engine/graphics/Texture.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <array>
#include <future>
#include <map>
#include <memory>

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Director.h"

namespace eng {

namespace {

TextureFormat defaultFormat = TextureFormat::RGBA8888;

/// Two bytes a pixel, with the given numbers of bits for red, green, blue and alpha. What a pixel can't show
/// of its colour passes to those after it, else wide shades fall apart into bands.
std::vector<uint16_t> pack(const uint8_t* pixels, int width, int height, const int (&bits)[4]) {
  std::vector<uint16_t> packed(size_t(width) * height);
  // Sixteenths of what is left over, for this row and the next one, with a pixel's room at each end.
  std::vector<std::array<int, 4>> now(width + 2), next(width + 2);
  for (int y = 0; y < height; ++y, std::swap(now, next)) {
    next.assign(next.size(), {});
    const int way = y % 2 ? -1 : 1;  // to and fro: a pattern would show
    for (int i = 0, x = way > 0 ? 0 : width - 1; i < width; ++i, x += way) {
      const size_t at = size_t(y) * width + x;
      if (pixels[4 * at + 3] == 0) continue;  // nothing spills out of a picture
      int pixel = 0;
      for (int channel = 0; channel < 4; ++channel) {
        const int most = (1 << bits[channel]) - 1;
        const int wanted = pixels[4 * at + channel] + (now[x + 1][channel] + 8) / 16;
        const int level = std::clamp((wanted * most + 127) / 255, 0, most);
        pixel = pixel << bits[channel] | level;
        if (most == 0) continue;
        const int rest = wanted - level * 255 / most;
        now[x + 1 + way][channel] += 7 * rest;
        next[x + 1 - way][channel] += 3 * rest;
        next[x + 1][channel] += 5 * rest;
        next[x + 1 + way][channel] += rest;
      }
      packed[at] = uint16_t(pixel);
    }
  }
  return packed;
}

}  // namespace

Texture* Texture::create(const Image& image) {
  return eng::create<Texture>(image);
}

bool Texture::init(const Image& image) {
  const int width = image.width, height = image.height;
  GLint largest = 0;
  glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largest);
  if (width <= 0 || height <= 0 || (largest > 0 && std::max(width, height) > largest)) return false;
  width_ = width;
  height_ = height;
  format_ = defaultFormat;
  window_ = Renderer::getWindowCount();
  glGenTextures(1, &name_);
  glBindTexture(GL_TEXTURE_2D, name_);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);

  const auto upload = [&](GLenum layout, GLenum type, const void* data) {
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, GLint(layout), width, height, 0, layout, type, data);
  };
  const uint8_t* pixels = image.pixels.data();
  if (format_ == TextureFormat::RGB565) {
    upload(GL_RGB, GL_UNSIGNED_SHORT_5_6_5, pack(pixels, width, height, {5, 6, 5, 0}).data());
  } else if (format_ == TextureFormat::RGBA4444) {
    upload(GL_RGBA, GL_UNSIGNED_SHORT_4_4_4_4, pack(pixels, width, height, {4, 4, 4, 4}).data());
  } else {
    upload(GL_RGBA, GL_UNSIGNED_BYTE, pixels);
  }
  return true;
}

bool Texture::update(const Image& image) {
  if (image.width != width_ || image.height != height_ || format_ != TextureFormat::RGBA8888) return false;
  if (window_ != Renderer::getWindowCount()) return false;
  Renderer::shared()->forgetLastPicture();
  glBindTexture(GL_TEXTURE_2D, name_);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width_, height_, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
  return true;
}

Texture::~Texture() {
  // A texture may outlive its window; its name then means another one, or nothing.
  if (name_ && window_ == Renderer::getWindowCount()) glDeleteTextures(1, &name_);
}

Size Texture::getContentSize() const {
  return Size{float(width_), float(height_)} * (1 / Director::shared()->getContentScaleFactor());
}

void Texture::setDefaultFormat(TextureFormat format) {
  defaultFormat = format;
}

TextureFormat Texture::getDefaultFormat() {
  return defaultFormat;
}

struct TextureCache::State {
  struct Waiting {
    TextureFormat format;
    std::vector<Callback<Texture*>> handlers;
  };
  std::map<std::string, Ref<Texture>> textures;
  std::map<std::string, Waiting> waiting;

  Texture* keep(const std::string& file, const Image& image) {
    Texture* texture = Texture::create(image);
    if (texture) {
      textures[file] = texture;
    } else {
      log("picture \"%s\" is too large for this device", file.c_str());
    }
    return texture;
  }
};

TextureCache::TextureCache() : state_(new State()) {}

TextureCache::~TextureCache() {
  delete state_;
}

TextureCache* TextureCache::shared() {
  static auto* cache = new TextureCache();  // never destroyed: the window is gone before the process ends
  return cache;
}

Texture* TextureCache::add(const std::string& file) {
  if (Texture* texture = find(file)) return texture;
  Image image;
  return image.load(file) ? state_->keep(file, image) : nullptr;
}

void TextureCache::addAsync(const std::string& file, Callback<Texture*> handler) {
  if (const Ref<Texture> texture = find(file)) {
    runOnMainThread([texture, handler] { handler(texture); });
    return;
  }
  const bool isLoading = state_->waiting.contains(file);
  State::Waiting& waiting = state_->waiting[file];
  waiting.handlers.push_back(std::move(handler));
  if (isLoading) return;
  waiting.format = defaultFormat;

  static std::vector<std::future<void>> workers;  // waits for them when the process ends
  std::erase_if(workers, [](const std::future<void>& worker) {
    return worker.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  });
  workers.push_back(std::async(std::launch::async, [this, file] {
    const auto image = std::make_shared<Image>();
    const bool loaded = image->load(file);
    runOnMainThread([this, file, image, loaded] {
      const State::Waiting done = std::move(state_->waiting[file]);
      state_->waiting.erase(file);
      Ref<Texture> texture = find(file);
      if (!texture && loaded) {
        const TextureFormat now = std::exchange(defaultFormat, done.format);
        texture = state_->keep(file, *image);
        defaultFormat = now;
      }
      for (const auto& handler : done.handlers) handler(texture);
    });
  }));
}

Texture* TextureCache::find(const std::string& file) const {
  const auto found = state_->textures.find(file);
  return found == state_->textures.end() ? nullptr : found->second.get();
}

void TextureCache::remove(const std::string& file) {
  state_->textures.erase(file);
}

void TextureCache::removeAll() {
  state_->textures.clear();
}

void TextureCache::removeUnused() {
  std::erase_if(state_->textures, [](const auto& entry) { return entry.second->uses() == 1; });
}

void TextureCache::report() const {
  size_t bytes = 0;
  for (const auto& [file, texture] : state_->textures) {
    log("texture \"%s\": %d × %d, %d uses", file.c_str(), texture->getPixelsWide(), texture->getPixelsHigh(),
        texture->uses());
    bytes += size_t(texture->getPixelsWide()) * texture->getPixelsHigh() * 4;
  }
  log("%zu textures, at most %zu KB", state_->textures.size(), bytes / 1024);
}

}  // namespace eng
