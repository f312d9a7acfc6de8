#include "GameLayer/GeneralLayer/Spare/ScrollLayerExt.h"

#include <cmath>

#include "engine/action/Action.h"
#include "engine/scene/Director.h"

using namespace eng;

namespace {

constexpr float kGlideSeconds = 0.3f;
constexpr float kFlickSpeed = 500;  // points a second
constexpr float kBarWidth = 4;

float lengthOf(Vec2 v) {
  return std::hypot(v.x, v.y);
}

}  // namespace

bool ScrollLayerExt::init(const Rect& view) {
  if (!Layer::init()) return false;
  setContentSize(view.size());
  setPosition(view.origin());
  takeTouches(kDefaultPriority, false);
  dragScale_ = Director::shared()->getWinSize().width / 320;

  contentLayer_ = Layer::create();
  contentLayer_->setContentSize(view.size());
  contentLayer_->setAnchorPoint(0.5f, 1);
  contentLayer_->setAnchorCountsForPosition(true);
  contentLayer_->setPosition(view.width / 2, view.height);
  addChild(contentLayer_);

  verticalIndicator_ = ColorLayer::create(Color{50, 50, 50}, 180);
  horizontalIndicator_ = ColorLayer::create(colors::black, 180);
  for (ColorLayer* bar : {verticalIndicator_.get(), horizontalIndicator_.get()}) {
    bar->setAnchorCountsForPosition(true);
    bar->setVisible(false);
    addChild(bar);
  }
  scheduleUpdate();
  return true;
}

void ScrollLayerExt::tell(Event event) {
  if (delegate_) (delegate_.get()->*event)(this);
}

Vec2 ScrollLayerExt::withoutLocked(Vec2 way) const {
  return {lockHorizontal_ ? 0 : way.x, lockVertical_ ? 0 : way.y};
}

bool ScrollLayerExt::ObjectIsTouchEnable(const Node* node) const {
  const Vec2 middle = node->convertToWorldSpace(Rect({}, node->getContentSize()).middle());
  return Rect({}, getContentSize()).contains(convertToNodeSpace(middle));
}

// --- touch

bool ScrollLayerExt::onTouchBegan(Touch* touch, TouchEvent*) {
  if (touchDispatch_ || touch_ || !isTouchableAt(touch->getLocation())) return false;
  contentLayer_->stopAllActions();
  touch_ = touch;
  touchSeconds_ = 0;
  return true;
}

void ScrollLayerExt::onTouchMoved(Touch* touch, TouchEvent*) {
  const Vec2 way = withoutLocked(touch->getLocation() - touch->getPreviousLocation());
  contentLayer_->setPosition(contentLayer_->getPosition() + way * (1 / dragScale_));
  if (lengthOf(way) > 2) isScrolling_ = true;
  tell(&ScrollLayerExtDelegate::scrollLayerExtMoved);
}

void ScrollLayerExt::onTouchEnded(Touch* touch, TouchEvent*) {
  touch_ = nullptr;
  const Vec2 way = touch->getLocation() - touch->getStartLocation();
  if (way == Vec2{} || lengthOf(way) < kFlickSpeed * touchSeconds_) return constraintContent();
  isScrolling_ = true;
  tell(&ScrollLayerExtDelegate::scrollLayerExtAnimationStarted);
  glideTo(contentLayer_->getPosition() + withoutLocked(way), &ScrollLayerExt::constraintContent);
}

void ScrollLayerExt::onTouchCancelled(Touch*, TouchEvent*) {
  touch_ = nullptr;
  constraintContent();
}

// --- content

void ScrollLayerExt::glideTo(Vec2 position, void (ScrollLayerExt::*then)()) {
  contentLayer_->stopAllActions();
  contentLayer_->runAction(sequence(easeOut(moveTo(kGlideSeconds, position), 3), call(this, then)));
}

void ScrollLayerExt::setContentOffset(Vec2 position, bool animated) {
  if (animated) return glideTo(position, &ScrollLayerExt::constraintContent);
  contentLayer_->setPosition(position);
  constraintContent();
}

void ScrollLayerExt::constraintContent() {
  // Content that is smaller than the view rests at its left and at its bottom.
  const Size view = getContentSize(), content = contentLayer_->getContentSize();
  const Vec2 now = contentLayer_->getPosition();
  const Vec2 rest{std::min(std::max(now.x, view.width - content.width / 2), content.width / 2),
                  std::min(std::max(now.y, view.height), content.height)};
  if (rest == now) {
    isScrolling_ = false;
    return tell(&ScrollLayerExtDelegate::scrollLayerExtSettled);
  }
  tell(&ScrollLayerExtDelegate::scrollLayerExtAnimationStarted);
  glideTo(rest, &ScrollLayerExt::scrollingEnd);
}

void ScrollLayerExt::scrollingEnd() {
  isScrolling_ = false;
  tell(&ScrollLayerExtDelegate::scrollLayerExtScrollingEnded);
}

// --- drawing

void ScrollLayerExt::update(float seconds) {
  touchSeconds_ += seconds;
  updateIndicators();
}

/// A bar is to the view what the view is to the content, in its length as in its place.
void ScrollLayerExt::updateIndicators() {
  const Size view = getContentSize(), content = contentLayer_->getContentSize();
  const Vec2 place = contentLayer_->getPosition();
  const float right = std::min(1.f, view.width / std::max(1.f, content.width));
  const float up = std::min(1.f, view.height / std::max(1.f, content.height));
  horizontalIndicator_->setContentSize({view.width * right, kBarWidth});
  horizontalIndicator_->setPosition((view.width / 2 - place.x + content.width / 2) * right, kBarWidth / 2);
  verticalIndicator_->setContentSize({kBarWidth, view.height * up});
  verticalIndicator_->setPosition(view.width - kBarWidth / 2,
                                  (view.height / 2 - place.y + content.height) * up);
}

std::optional<Rect> ScrollLayerExt::getClipRect() const {
  if (!clipsToBounds_) return std::nullopt;
  return Rect({}, getContentSize());
}
