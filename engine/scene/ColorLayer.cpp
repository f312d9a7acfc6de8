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
  const Rect all({}, getContentSize());
  if (opacity > 0 && renderer.isVisible(toWorld, all))
    setQuad(renderer.add(nullptr, blend_, 1), toWorld, all, Tint(getColor(), opacity));
}

}  // namespace eng
