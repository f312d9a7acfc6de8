#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/graphics/SpriteFrame.h"
#include "engine/scene/Node.h"

namespace eng {

/// One picture. Where it is missing, the sprite shows nothing.
class Sprite : public Node {
 public:
  Sprite();
  bool init() override { return true; }

  /// Empty: takes its size from its first frame, or shows a plain coloured rectangle of `setTextureRect`.
  static Sprite* create();
  static Sprite* createWithFrameName(const std::string& name);
  static Sprite* createWithFrame(SpriteFrame* frame);
  static Sprite* createWithFile(const std::string& file);
  static Sprite* createWithFile(const std::string& file, const Rect& points);
  static Sprite* createWithTexture(Texture* texture);
  static Sprite* createWithTexture(Texture* texture, const Rect& points);

  /// Null keeps the old picture.
  virtual void setDisplayFrame(SpriteFrame* frame);
  /// The same by name.
  void setDisplayFrame(const std::string& name);
  SpriteFrame* getDisplayFrame() const { return frame_; }
  /// The whole texture as the picture; null keeps the old one.
  void setTexture(Texture* texture);
  Texture* getTexture() const { return frame_ ? frame_->getTexture() : nullptr; }
  /// The part of the texture to show, in points from its top left.
  void setTextureRect(const Rect& points);
  void setBlend(Blend blend) { blend_ = blend; }

  void draw(Renderer& renderer, const Transform& toWorld, float opacity) override;

 private:
  Ref<SpriteFrame> frame_;
  Blend blend_ = Blend::Normal;
};

}  // namespace eng
