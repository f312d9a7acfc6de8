#pragma once

#include "engine/graphics/Sprite.h"

namespace eng {

/// A picture that nodes are drawn into: `begin`, `drawNode` them with their own places, `end`; then it is a
/// child like any other. Works at any time, also between frames.
class RenderTexture : public Node {
 public:
  ENG_CREATE(RenderTexture)
  RenderTexture();
  /// In points. False where the size is empty or too large for the device.
  virtual bool init(Size size);
  /// Starts with an empty picture.
  void begin();
  void drawNode(Node* node);
  void end();
  /// Shows the picture; a child of this node.
  Sprite* getSprite() const { return sprite_; }
  Image readImage() const;

 private:
  Ref<Sprite> sprite_;
};

}  // namespace eng
