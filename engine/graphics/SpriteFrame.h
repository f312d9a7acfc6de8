#pragma once

#include <string>
#include <vector>

#include "engine/graphics/Texture.h"

namespace eng {

/// A part of a texture that is shown as one picture.
class SpriteFrame : public Object {
 public:
  /// `pixels` is the upright picture's place in the texture, its origin at the top left.
  static SpriteFrame* create(Texture* texture, const Rect& pixels);
  bool init(Texture* texture, const Rect& pixels);

  Texture* getTexture() const { return texture_; }
  /// The untrimmed picture's size in points.
  Size getOriginalSize() const;

  Ref<Texture> texture_;
  Rect pixels_;           ///< place in the texture; width and height are those of the upright picture
  bool rotated_ = false;  ///< packed turned by 90° clockwise
  Vec2 trimmed_;          ///< pixels cut off at the left and at the top
  Size originalPixels_;
};

/// Sprite frames by name, whatever atlas they come from.
class SpriteFrameCache {
 public:
  static SpriteFrameCache* shared();

  /// Adds all frames of an atlas. False, with one log line, where it or its picture can't be read.
  bool addAtlas(const std::string& plist);
  void addFrame(SpriteFrame* frame, const std::string& name);
  void removeAtlas(const std::string& plist);
  void removeAll();
  /// Null, with one log line, for an unknown name.
  SpriteFrame* find(const std::string& name) const;
  bool has(const std::string& name) const;

 private:
  SpriteFrameCache();
  ~SpriteFrameCache();
  struct State;
  State* state_;
};

/// Frames shown one after the other by `animate`.
class Animation : public Object {
 public:
  static Animation* create(std::vector<Ref<SpriteFrame>> frames, float secondsPerFrame,
                           bool restoreFirst = false);
  bool init(std::vector<Ref<SpriteFrame>> frames, float secondsPerFrame, bool restoreFirst);
  Animation* reversed() const;

  std::vector<Ref<SpriteFrame>> frames;
  float secondsPerFrame = 0;
  /// Shows what the sprite showed before once the animation has ended.
  bool restoreFirst = false;
};

}  // namespace eng
