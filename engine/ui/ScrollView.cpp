#include "engine/ui/ScrollView.h"

#include <cmath>

namespace eng {

namespace {

constexpr float kStretch = 0.4f;  // how far content beyond its end follows the finger
constexpr float kFriction = 3;    // exponents, a second
constexpr float kBrake = 20;
constexpr float kSpring = 12;
constexpr float kSlowest = 10;  // points a second

/// Moves `value` towards `target`; true once it is there.
bool approach(float& value, float target, float seconds) {
  value += (target - value) * (1 - std::exp(-kSpring * seconds));
  if (std::abs(target - value) > 0.25f) return false;
  value = target;
  return true;
}

}  // namespace

ScrollView::ScrollView() {
  setOpacityReachesChildren(false);
}

bool ScrollView::init(Size viewSize, Node* container) {
  if (!Layer::init()) return false;
  setContentSize(viewSize);
  container_ = container ? container : Node::create();
  container_->setAnchorCountsForPosition(false);
  addChild(container_);
  takeTouches(kDefaultPriority, false);
  return true;
}

Vec2 ScrollView::getContentOffset() const {
  return container_ ? container_->getPosition() : Vec2{};
}

void ScrollView::setContentOffset(Vec2 offset, bool animated) {
  gliding_ = false;
  animating_ = animated;
  if (animated) {
    target_ = offset;
    scheduleUpdate();
  } else {
    moveTo(offset);
  }
}

void ScrollView::moveTo(Vec2 offset) {
  if (!container_ || offset == container_->getPosition()) return;
  container_->setPosition(offset);
  if (delegate_) delegate_->scrollViewDidScroll(this);
}

Vec2 ScrollView::nearestRest(Vec2 offset) const {
  const auto rest = [](bool scrolls, float offset, float home, float room) {
    if (!scrolls) return offset;
    // Content that is shorter than the view has no way to go and returns to where it was.
    return room < 0 ? std::clamp(offset, room, 0.f) : home;
  };
  const Size content = container_ ? container_->getBoundingBox().size() : Size{};
  const Size view = getViewSize();
  return {rest(scrollsHorizontally(), offset.x, home_.x, view.width - content.width),
          rest(scrollsVertically(), offset.y, home_.y, view.height - content.height)};
}

void ScrollView::dragBy(Vec2 distance) {
  if (!scrollsHorizontally()) distance.x = 0;
  if (!scrollsVertically()) distance.y = 0;
  const Vec2 offset = getContentOffset(), from = nearestRest(offset);
  const Vec2 finger = from + (offset - from) * (1 / kStretch) + distance;
  const Vec2 rest = nearestRest(finger);
  moveTo(rest + (finger - rest) * (bounces_ ? kStretch : 0));
}

void ScrollView::glide(float seconds) {
  Vec2 offset = getContentOffset();
  const Vec2 rest = nearestRest(offset);
  const auto move = [&](float& value, float& speed, float rest) {
    const bool beyond = value != rest;
    value += speed * seconds;
    speed *= std::exp(-(beyond ? kBrake : kFriction) * seconds);
    const bool slow = std::abs(speed) < kSlowest;
    return beyond ? approach(value, rest, seconds) && slow : slow;
  };
  const bool xEnds = move(offset.x, speed_.x, rest.x), yEnds = move(offset.y, speed_.y, rest.y);
  gliding_ = !xEnds || !yEnds;
  moveTo(gliding_ && bounces_ ? offset : nearestRest(offset));
}

void ScrollView::update(float seconds) {
  const Ref<ScrollView> alive(this);
  if (touch_) {
    if (seconds > 0) speed_ = speed_ * 0.5f + (getContentOffset() - last_) * (0.5f / seconds);
    last_ = getContentOffset();
  } else if (gliding_) {
    glide(seconds);
  } else if (animating_) {
    Vec2 offset = getContentOffset();
    const bool xEnds = approach(offset.x, target_.x, seconds), yEnds = approach(offset.y, target_.y, seconds);
    animating_ = !xEnds || !yEnds;
    moveTo(offset);
  } else {
    unscheduleUpdate();
  }
}

bool ScrollView::onTouchBegan(Touch* touch, TouchEvent*) {
  if (touch_ || !isTouchableAt(touch->getLocation())) return false;
  touch_ = touch;
  animating_ = false;
  speed_ = {};
  last_ = getContentOffset();
  if (!gliding_) home_ = last_;
  scheduleUpdate();
  return true;
}

void ScrollView::onTouchMoved(Touch* touch, TouchEvent*) {
  if (touch->hasMoved())
    dragBy(convertToNodeSpace(touch->getLocation()) - convertToNodeSpace(touch->getPreviousLocation()));
}

void ScrollView::onTouchEnded(Touch* touch, TouchEvent*) {
  touch_ = nullptr;
  gliding_ = gliding_ || touch->hasMoved();
}

void ScrollView::onTouchCancelled(Touch* touch, TouchEvent* event) {
  speed_ = {};
  onTouchEnded(touch, event);
}

void ScrollView::onExit() {
  touch_ = nullptr;
  if (animating_) setContentOffset(target_);
  Layer::onExit();
}

std::optional<Rect> ScrollView::getClipRect() const {
  return Rect({}, getContentSize());
}

}  // namespace eng
