#include "engine/scene/Layer.h"

#include "engine/scene/Director.h"
#include "engine/touch/TouchDispatcher.h"

namespace eng {

Layer::Layer() {
  setAnchorPoint(0.5f, 0.5f);
  setAnchorCountsForPosition(false);
  setOpacityReachesChildren(true);
}

bool Layer::init() {
  setContentSize(Director::shared()->getWinSize());
  return true;
}

void Layer::takeTouches(int priority, bool swallow) {
  takesTouches_ = true;
  swallowsTouches_ = swallow;
  setTouchPriority(priority);
  setTouchEnabled(true);
}

void Layer::setSwallowTouches(bool swallow) {
  swallowsTouches_ = swallow;
  TouchDispatcher::shared()->setSwallow(this, swallow);
}

void Layer::setTouchEnabled(bool enabled) {
  if (std::exchange(touchEnabled_, enabled) == enabled || !isRunning()) return;
  if (enabled) {
    registerWithTouchDispatcher();
  } else {
    TouchDispatcher::shared()->remove(this);
  }
}

void Layer::setTouchPriority(int priority) {
  touchPriority_ = priority;
  if (touchEnabled_ && isRunning()) registerWithTouchDispatcher();
}

void Layer::registerWithTouchDispatcher() {
  if (takesTouches_) {
    TouchDispatcher::shared()->addTargeted(this, touchPriority_, swallowsTouches_);
  } else {
    TouchDispatcher::shared()->addForAllTouches(this, 0);
  }
}

void Layer::setKeypadEnabled(bool enabled) {
  if (std::exchange(keypadEnabled_, enabled) == enabled || !isRunning()) return;
  if (enabled) {
    keypad::add(this);
  } else {
    keypad::remove(this);
  }
}

void Layer::onEnter() {
  if (touchEnabled_) registerWithTouchDispatcher();
  if (keypadEnabled_) keypad::add(this);
  Node::onEnter();
}

void Layer::onExit() {
  if (touchEnabled_) TouchDispatcher::shared()->remove(this);
  if (keypadEnabled_) keypad::remove(this);
  Node::onExit();
}

}  // namespace eng
