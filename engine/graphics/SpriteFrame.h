#pragma once

#include <string>
#include <vector>

#include "engine/graphics/Texture.h"

namespace eng {

/// A part of a texture that is shown as one picture, or, without a texture, a plain rectangle.
class SpriteFrame : public Object {
 public:
  /// `pixels` is the picture's place in the texture, its origin at the top left; the whole texture without
  /// it.
  static SpriteFrame* create(Texture* texture, const Rect& pixels);
  static SpriteFrame* create(Texture* texture);
  /// Width and height of `pixels` are always those of the upright picture. `rotated`: it was packed turned by
  /// 90° clockwise. `trimmed`: what was cut off at the left and at the top of a picture of `original` size.
  bool init(Texture* texture, const Rect& pixels, bool rotated = false, Vec2 trimmed = {},
            Size original = {});

  Texture* getTexture() const { return texture_; }
  const Rect& getPixels() const { return pixels_; }
  bool isRotated() const { return rotated_; }
  /// The untrimmed picture's size in points. The other places count from its lower left corner.
  Size getOriginalSize() const { return original_; }
  /// Where there is something to draw.
  const Rect& getBox() const { return box_; }
  /// Leads from points of the picture to texture coordinates.
  const Transform& getToTexture() const { return toTexture_; }

 private:
  Ref<Texture> texture_;
  Rect pixels_, box_;
  bool rotated_ = false;
  Size original_;
  Transform toTexture_;
};

/// Sprite frames by name, whatever atlas they come from.
class SpriteFrameCache {
 public:
  static SpriteFrameCache* shared();

  /// Adds all frames of an atlas, once. False, with one log line, where it or its picture can't be read.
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
