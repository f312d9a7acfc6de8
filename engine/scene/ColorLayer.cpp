#include "engine/scene/ColorLayer.h"

namespace eng {

ColorLayer::ColorLayer() {
  setOpacityReachesChildren(false);
}

bool ColorLayer::init(Color color, uint8_t opacity, Size size) {
  if (!Layer::init()) return false;
  setColor(color);
  setOpacity(opacity);
  if (size != Size{}) setContentSize(size);
  return true;
}

void ColorLayer::draw(Renderer& renderer, const Transform& toWorld, float opacity) {
  if (opacity > 0)
    setQuad(renderer.add(nullptr, blend_, 1), toWorld, Rect({}, getContentSize()), Tint(getColor(), opacity));
}

}  // namespace eng
