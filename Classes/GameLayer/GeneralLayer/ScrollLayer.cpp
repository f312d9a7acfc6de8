#include "GameLayer/GeneralLayer/ScrollLayer.h"

#include <cmath>

#include "engine/action/Action.h"
#include "engine/base/Log.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Director.h"
#include "engine/touch/TouchDispatcher.h"

using namespace eng;

namespace {

constexpr int kSwipePriority = -129;  // hears a touch before the buttons on its pages do
constexpr float kMoveSeconds = 0.1f;
constexpr float kDotSize = 6, kDotGap = 16;

}  // namespace

ScrollLayer* ScrollLayer::nodeWithLayers(const std::vector<Node*>& pages, int widthOffset, int scrollMode,
                                         Size viewSize) {
  const Ref<ScrollLayer> layer = new ScrollLayer();
  if (!layer->initWithLayers(pages, widthOffset, scrollMode, viewSize)) return nullptr;
  releaseLater(layer);
  return layer;
}

bool ScrollLayer::initWithLayers(const std::vector<Node*>& pages, int widthOffset, int scrollMode,
                                 Size viewSize) {
  if (!Layer::init()) return false;
  ENG_CHECK(!pages.empty(), "a scroll layer needs pages");
  const Size window = Director::shared()->getWinSize();
  isHorizontal_ = scrollMode == kHorizontal;
  dragScale_ = window.width / 480;
  slideLength_ = lengthOf(viewSize) / 11;
  changePageLength_ = lengthOf(viewSize) / 4;
  marginOffset_ = lengthOf(window);
  pagesWidthOffset_ = float(widthOffset);
  pagesIndicatorPosition_ = isHorizontal_ ? Vec2{viewSize.width / 2, 0} : Vec2{0, viewSize.height / 2};
  setContentSize(viewSize);
  takeTouches(kSwipePriority, false);

  container_ = Node::create();
  addChild(container_);
  pages_.assign(pages.begin(), pages.end());
  updatePages();
  return true;
}

// --- pages

float ScrollLayer::getPitch() const {
  return std::max(1.f, lengthOf(getContentSize()) - pagesWidthOffset_);
}

Vec2 ScrollLayer::containerAt(float place) const {
  const Vec2 now = container_->getPosition();
  return isHorizontal_ ? Vec2{-place, now.y} : Vec2{now.x, place};
}

Vec2 ScrollLayer::positionForPageWithNumber(unsigned page) const {
  return containerAt(float(page) * getPitch());
}

unsigned ScrollLayer::pageNumberForPosition(Vec2 position) const {
  // Exactly between two pages the lower one counts.
  return unsigned(std::clamp(std::ceil(along(position) / getPitch() - 0.5f), 0.f, float(getLastPage())));
}

void ScrollLayer::updatePages() {
  for (size_t i = 0; i < pages_.size(); ++i) {
    const float place = float(i) * getPitch();
    pages_[i]->setAnchorPoint(0, 0);
    pages_[i]->setPosition(isHorizontal_ ? Vec2{place, 0} : Vec2{0, -place});
    if (!pages_[i]->getParent()) container_->addChild(pages_[i]);
  }
}

void ScrollLayer::moveToPage(unsigned page) {
  if (page >= getTotalScreens()) return log("a scroll layer has no page %u", page);
  currentScreen_ = page;
  container_->runAction(sequence(moveTo(kMoveSeconds, positionForPageWithNumber(page)),
                                 call(this, &ScrollLayer::moveToPageEnded)));
}

void ScrollLayer::moveToPageEnded() {
  if (delegate_) delegate_->scrollLayerScrolledToPageNumber(this, currentScreen_);
}

void ScrollLayer::selectPage(unsigned page) {
  if (page >= getTotalScreens()) return log("a scroll layer has no page %u", page);
  currentScreen_ = page;
  container_->stopAllActions();
  container_->setPosition(positionForPageWithNumber(page));
}

void ScrollLayer::addPage(Node* page, unsigned index) {
  pages_.insert(pages_.begin() + std::min(index, getTotalScreens()), page);
  updatePages();
  moveToPage(currentScreen_);
}

void ScrollLayer::removePage(Node* page) {
  removePageWithNumber(unsigned(std::ranges::find(pages_, page, &Ref<Node>::get) - pages_.begin()));
}

void ScrollLayer::removePageWithNumber(unsigned index) {
  if (index >= getTotalScreens()) return;
  container_->removeChild(pages_[index]);
  pages_.erase(pages_.begin() + index);
  updatePages();
  currentScreen_ = std::min(currentScreen_, getLastPage());
  if (!pages_.empty()) moveToPage(currentScreen_);
}

// --- touch

bool ScrollLayer::onTouchBegan(Touch* touch, TouchEvent*) {
  if (touch_ || !isTouchableAt(touch->getLocation())) return false;
  touch_ = touch;
  swipeStart_ = along(touch->getLocation());
  isSliding_ = false;
  return true;
}

void ScrollLayer::onTouchMoved(Touch* touch, TouchEvent*) {
  const float place = along(touch->getLocation());
  const Vec2 way = touch->getLocation() - touch->getStartLocation();
  if (!isSliding_ && std::hypot(way.x, way.y) >= slideLength_) takeFromButtons(touch);
  if (!isSliding_ && std::abs(place - swipeStart_) >= slideLength_) {
    isSliding_ = true;
    swipeStart_ = place;
    if (delegate_) delegate_->scrollLayerScrollingStarted(this);
  }
  if (isSliding_) slide((place - swipeStart_) / dragScale_);
}

void ScrollLayer::takeFromButtons(Touch* touch) {
  if (!stealTouches_) return;
  isStealing_ = true;
  TouchDispatcher::shared()->steal(touch, this);
  isStealing_ = false;
}

void ScrollLayer::slide(float way) {
  const float place = float(currentScreen_) * getPitch() + way;
  const float beyond = place - std::clamp(place, 0.f, float(getLastPage()) * getPitch());
  const float window = lengthOf(Director::shared()->getWinSize());
  container_->setPosition(containerAt(place - beyond * (1 - marginOffset_ / window)));
}

void ScrollLayer::onTouchEnded(Touch* touch, TouchEvent*) {
  touch_ = nullptr;
  const float way = (along(touch->getLocation()) - swipeStart_) / dragScale_;
  unsigned target = currentScreen_;
  if (std::abs(way) >= changePageLength_) {
    target = pageNumberForPosition(container_->getPosition());
    if (target == currentScreen_ && way > 0 && target < getLastPage()) {
      ++target;
    } else if (target == currentScreen_ && way < 0 && target > 0) {
      --target;
    }
  }
  moveToPage(target);
}

void ScrollLayer::onTouchCancelled(Touch*, TouchEvent*) {
  if (!isStealing_) dropTouch();
}

void ScrollLayer::dropTouch() {
  if (!touch_) return;
  touch_ = nullptr;
  selectPage(currentScreen_);
}

void ScrollLayer::setTouchEnabled(bool enabled) {
  Layer::setTouchEnabled(enabled);
  if (!enabled) dropTouch();
}

void ScrollLayer::onEnter() {
  Layer::onEnter();
  // It may have left, with its window, while the pages moved.
  if (container_->getPosition() != positionForPageWithNumber(currentScreen_)) moveToPage(currentScreen_);
}

// --- drawing

std::optional<Rect> ScrollLayer::getClipRect() const {
  if (!clipsToBounds_) return std::nullopt;
  return Rect({}, getContentSize());
}

void ScrollLayer::visit(Renderer& renderer, const Transform& parent, float parentOpacity) {
  Layer::visit(renderer, parent, parentOpacity);
  if (isVisible() && showPagesIndicator_) {
    drawPagesIndicator(renderer, parent, parentOpacity * float(getOpacity()) / 255);
  }
}

void ScrollLayer::drawPagesIndicator(Renderer& renderer, const Transform& parent, float opacity) const {
  constexpr Color kOther{150, 150, 150};
  std::vector<Vertex> dots;
  for (unsigned i = 0; i < getTotalScreens(); ++i) {
    const float offset = (float(i) - float(getLastPage()) / 2) * kDotGap;
    const Vec2 place = parent(pagesIndicatorPosition_ + (isHorizontal_ ? Vec2{offset, 0} : Vec2{0, -offset}));
    const Tint tint(i == currentScreen_ ? colors::white : kOther, opacity);
    dots.push_back({place.x, place.y, 0, 0, tint.r, tint.g, tint.b, tint.a});
  }
  renderer.points(dots.data(), int(dots.size()), kDotSize);
}
