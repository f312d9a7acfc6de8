#include "engine/graphics/SpriteFrame.h"

#include <algorithm>
#include <cstdio>
#include <map>
#include <set>

#include "engine/base/Dictionary.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"

namespace eng {

SpriteFrame* SpriteFrame::create(Texture* texture, const Rect& pixels) {
  return eng::create<SpriteFrame>(texture, pixels);
}

SpriteFrame* SpriteFrame::create(Texture* texture) {
  return texture ? create(texture, {0, 0, float(texture->getPixelsWide()), float(texture->getPixelsHigh())})
                 : nullptr;
}

bool SpriteFrame::init(Texture* texture, const Rect& pixels, bool rotated, Vec2 trimmed, Size original) {
  if (original == Size{}) original = pixels.size();
  const float scale = Director::shared()->getContentScaleFactor();
  const float bottom = original.height - trimmed.y - pixels.height;
  texture_ = texture;
  pixels_ = pixels;
  rotated_ = rotated;
  original_ = original * (1 / scale);
  box_ = {trimmed.x / scale, bottom / scale, pixels.width / scale, pixels.height / scale};
  if (!texture) return true;

  const float u = 1.f / texture->getPixelsWide(), v = 1.f / texture->getPixelsHigh();
  const float left = pixels.x - trimmed.x, lowest = pixels.y + pixels.height + bottom;
  toTexture_ =
      rotated ? Transform{0, scale * v, scale * u, 0, (pixels.x - bottom) * u, (pixels.y - trimmed.x) * v}
              : Transform{scale * u, 0, 0, -scale * v, left * u, lowest * v};
  return true;
}

struct SpriteFrameCache::State {
  struct Entry {
    Ref<SpriteFrame> frame;
    std::string atlas;
  };
  std::map<std::string, Entry, std::less<>> frames;
  std::set<std::string> atlases;
};

SpriteFrameCache::SpriteFrameCache() : state_(new State()) {}

SpriteFrameCache::~SpriteFrameCache() {
  delete state_;
}

SpriteFrameCache* SpriteFrameCache::shared() {
  static auto* cache = new SpriteFrameCache();  // never destroyed: the window is gone before the process ends
  return cache;
}

bool SpriteFrameCache::addAtlas(const std::string& plist) {
  if (state_->atlases.contains(plist)) return true;
  const Dictionary* atlas = Dictionary::load(plist);
  if (!atlas) return false;
  const Dictionary* frames = atlas->dictionary("frames");
  const std::string picture = atlas->text("texture");
  if (!frames || picture.empty()) {
    log("\"%s\" is no atlas", plist.c_str());
    return false;
  }
  Texture* texture = TextureCache::shared()->add(plist.substr(0, plist.rfind('/') + 1) + picture);
  if (!texture) return false;

  std::string broken;
  for (const auto& [name, value] : frames->values()) {
    Rect pixels;
    Vec2 trimmed;
    Size original;
    int rotated = 0;
    const int count = std::sscanf(frames->text(name).c_str(), "%f %f %f %f %f %f %f %f %d", &pixels.x,
                                  &pixels.y, &pixels.width, &pixels.height, &trimmed.x, &trimmed.y,
                                  &original.width, &original.height, &rotated);
    const float right = pixels.x + (rotated ? pixels.height : pixels.width);
    const float lower = pixels.y + (rotated ? pixels.width : pixels.height);
    const bool fits = pixels.x >= 0 && pixels.y >= 0 && pixels.width > 0 && pixels.height > 0 &&
                      right <= texture->getPixelsWide() && lower <= texture->getPixelsHigh();
    if ((count != 4 && count != 9) || !fits) {
      broken += " " + name;
      continue;
    }
    state_->frames[name] = {create<SpriteFrame>(texture, pixels, rotated != 0, trimmed, original), plist};
  }
  if (!broken.empty()) log("atlas \"%s\" has broken frames:%s", plist.c_str(), broken.c_str());
  state_->atlases.insert(plist);
  return true;
}

void SpriteFrameCache::addFrame(SpriteFrame* frame, const std::string& name) {
  if (frame) state_->frames[name] = {frame, {}};
}

void SpriteFrameCache::removeAtlas(const std::string& plist) {
  if (state_->atlases.erase(plist) == 0) return;
  std::erase_if(state_->frames, [&](const auto& entry) { return entry.second.atlas == plist; });
}

void SpriteFrameCache::removeAll() {
  state_->frames.clear();
  state_->atlases.clear();
}

SpriteFrame* SpriteFrameCache::find(const std::string& name) const {
  const auto found = state_->frames.find(name);
  if (found != state_->frames.end()) return found->second.frame;
  log("there is no sprite frame \"%s\"", name.c_str());
  return nullptr;
}

bool SpriteFrameCache::has(const std::string& name) const {
  return state_->frames.contains(name);
}

Animation* Animation::create(std::vector<Ref<SpriteFrame>> frames, float secondsPerFrame, bool restoreFirst) {
  return eng::create<Animation>(std::move(frames), secondsPerFrame, restoreFirst);
}

bool Animation::init(std::vector<Ref<SpriteFrame>> frames, float secondsPerFrame, bool restoreFirst) {
  std::erase_if(frames,
                [](const Ref<SpriteFrame>& frame) { return !frame; });  // missing pictures are skipped
  this->frames = std::move(frames);
  this->secondsPerFrame = secondsPerFrame;
  this->restoreFirst = restoreFirst;
  return true;
}

Animation* Animation::reversed() const {
  return create({frames.rbegin(), frames.rend()}, secondsPerFrame, restoreFirst);
}

}  // namespace eng
