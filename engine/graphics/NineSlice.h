#pragma once

#include "engine/graphics/Sprite.h"

namespace eng {

/// A picture whose middle stretches while its borders keep their width.
class NineSlice : public Node {
 public:
  NineSlice();

  /// `centre` is the stretching part, in points from the picture's top left; without one the picture is cut
  /// in thirds.
  static NineSlice* create();
  static NineSlice* createWithFrameName(const std::string& name, const Rect& centre = {});
  static NineSlice* createWithFrame(SpriteFrame* frame, const Rect& centre = {});
  static NineSlice* createWithFile(const std::string& file, const Rect& centre = {});

  /// Null keeps the old picture. The size stays.
  void setSpriteFrame(SpriteFrame* frame, const Rect& centre = {});
  SpriteFrame* getSpriteFrame() const { return frame_; }
  /// The picture's own size.
  Size getOriginalSize() const;
  void setPreferredSize(Size size) { setContentSize(size); }
  Size getPreferredSize() const { return getContentSize(); }

  void draw(Renderer& renderer, const Transform& toWorld, float opacity) override;

 private:
  Ref<SpriteFrame> frame_;
  Rect centre_;
};

}  // namespace eng
