#include "GameLayer/GeneralLayer/MenuExt.h"

#include <cmath>

#include "engine/touch/TouchDispatcher.h"

using namespace eng;

void MenuExt::registerWithTouchDispatcher() {
  TouchDispatcher::shared()->addTargeted(this, getTouchPriority(), swallows_);
}

void MenuExt::onTouchEnded(Touch* touch, TouchEvent* event) {
  constexpr float kMoveThreshold = 5;
  const Vec2 way = touch->getLocation() - touch->getStartLocation();
  if (std::hypot(way.x, way.y) > kMoveThreshold) {
    onTouchCancelled(touch, event);
  } else {
    Menu::onTouchEnded(touch, event);
  }
}
