#pragma once

#include "engine/scene/ColorLayer.h"

class ScrollLayerExt;

class ScrollLayerExtDelegate {
 public:
  virtual ~ScrollLayerExtDelegate() = default;
  /// The content has been flicked, or returns from beyond its edge.
  virtual void scrollLayerExtAnimationStarted(ScrollLayerExt* layer) {}
  /// It has returned.
  virtual void scrollLayerExtScrollingEnded(ScrollLayerExt* layer) {}
  /// It follows the finger.
  virtual void scrollLayerExtMoved(ScrollLayerExt* layer) {}
  /// It was let go within its edges.
  virtual void scrollLayerExtSettled(ScrollLayerExt* layer) {}
};

/// A view of larger content that the player drags and flicks both ways, with thin bars that show where it is.
class ScrollLayerExt : public eng::Layer {
 public:
  ENG_CREATE(ScrollLayerExt)
  /// `view` is its place in the parent; the content is as large at first.
  bool init(const eng::Rect& view);

  template <class T>
  void setScrollDelegate(T* delegate) {
    delegate_ = delegate;
  }
  /// Holds what scrolls. Its position is that of its top's middle.
  eng::Layer* getContentLayer() const { return contentLayer_; }
  void setContentLayerSize(eng::Size size) { contentLayer_->setContentSize(size); }
  /// Beyond an edge it returns.
  void setContentOffset(eng::Vec2 position, bool animated);
  /// Whether the node's middle lies in the view.
  bool ObjectIsTouchEnable(const eng::Node* node) const;

  bool getIsTouch() const { return touch_ != nullptr; }
  bool getIsScrolling() const { return isScrolling_; }
  void setClipsToBounds(bool clips) { clipsToBounds_ = clips; }
  void setShowsHorizontalScrollIndicator(bool shows) { horizontalIndicator_->setVisible(shows); }
  void setShowsVerticalScrollIndicator(bool shows) { verticalIndicator_->setVisible(shows); }
  void setLockHorizontal(bool lock) { lockHorizontal_ = lock; }
  void setLockVertical(bool lock) { lockVertical_ = lock; }
  /// True: all touches pass by, and nothing scrolls.
  void setTouchDispatch(bool passes) { touchDispatch_ = passes; }

  bool followsFinger() const override { return isTouchEnabled() && !touchDispatch_; }
  bool onTouchBegan(eng::Touch* touch, eng::TouchEvent* event) override;
  void onTouchMoved(eng::Touch* touch, eng::TouchEvent* event) override;
  void onTouchEnded(eng::Touch* touch, eng::TouchEvent* event) override;
  void onTouchCancelled(eng::Touch* touch, eng::TouchEvent* event) override;
  void update(float seconds) override;
  std::optional<eng::Rect> getClipRect() const override;

 private:
  using Event = void (ScrollLayerExtDelegate::*)(ScrollLayerExt*);
  void tell(Event event);
  eng::Vec2 withoutLocked(eng::Vec2 way) const;
  void glideTo(eng::Vec2 position, void (ScrollLayerExt::*then)());
  void constraintContent();
  void scrollingEnd();
  void updateIndicators();

  eng::Listener<ScrollLayerExtDelegate> delegate_;
  eng::Ref<eng::Layer> contentLayer_;
  eng::Ref<eng::ColorLayer> verticalIndicator_, horizontalIndicator_;
  bool clipsToBounds_ = true, lockHorizontal_ = false, lockVertical_ = false, touchDispatch_ = false;
  bool isScrolling_ = false;
  float dragScale_ = 1;
  eng::Weak<eng::Touch> touch_;
  float touchSeconds_ = 0;
};
