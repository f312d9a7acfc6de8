#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/scene/Layer.h"

namespace eng {

/// A rectangle of one colour. Its opacity is its own: a transparent one may hold visible nodes.
class ColorLayer : public Layer {
 public:
  ENG_CREATE(ColorLayer)
  ColorLayer();
  bool init() override { return init(colors::black, 0); }
  /// Without a size it covers the window.
  virtual bool init(Color color, uint8_t opacity, Size size = {});
  void setBlend(Blend blend) { blend_ = blend; }
  void draw(Renderer& renderer, const Transform& toWorld, float opacity) override;

 private:
  Blend blend_ = Blend::Normal;
};

}  // namespace eng
