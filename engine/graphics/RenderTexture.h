#pragma once

#include "engine/graphics/Sprite.h"

namespace eng {

/// A picture that nodes are drawn into: `begin`, `draw` them with their own places, `end`; then it is a child
/// like any other.
class RenderTexture : public Node {
 public:
  ENG_CREATE(RenderTexture)
  ~RenderTexture() override;
  bool init(Size size);
  void begin();
  void drawNode(Node* node);
  void end();
  Sprite* getSprite() const { return sprite_; }
  Image readImage() const;

 private:
  Ref<Sprite> sprite_;
  unsigned frameBuffer_ = 0;
};

}  // namespace eng
