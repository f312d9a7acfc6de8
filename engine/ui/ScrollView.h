#pragma once

#include "engine/scene/Layer.h"

namespace eng {

class ScrollView;

class ScrollViewDelegate {
 public:
  virtual ~ScrollViewDelegate() = default;
  /// With every change of the offset: by a drag, while gliding, from code.
  virtual void scrollViewDidScroll(ScrollView* view) {}
};

enum class ScrollDirection { None, Horizontal, Vertical, Both };

/// A window onto a larger container, its only direct child. It claims touches without swallowing them; a drag
/// that begins on a button moves the content and presses nothing.
class ScrollView : public Layer {
 public:
  ScrollView();
  ENG_CREATE(ScrollView)
  bool init() override { return init(Size{}); }
  /// Without a container it makes an empty one.
  bool init(Size viewSize, Node* container = nullptr);

  Node* getContainer() const { return container_; }
  Size getViewSize() const { return getContentSize(); }
  /// The container's position: (0, view − content) shows the first row on top. It stays as it is set,
  /// whatever the content's size, until the player drags the content.
  void setContentOffset(Vec2 offset, bool animated = false);
  Vec2 getContentOffset() const;
  void setDirection(ScrollDirection direction) { direction_ = direction; }
  ScrollDirection getDirection() const { return direction_; }
  void setBounceable(bool bounces) { bounces_ = bounces; }
  template <class T>
  void setDelegate(T* delegate) {
    delegate_ = delegate;
  }

  bool followsFinger() const override { return isTouchEnabled(); }
  bool onTouchBegan(Touch* touch, TouchEvent* event) override;
  void onTouchMoved(Touch* touch, TouchEvent* event) override;
  void onTouchEnded(Touch* touch, TouchEvent* event) override;
  void onTouchCancelled(Touch* touch, TouchEvent* event) override;
  void onExit() override;
  void update(float seconds) override;
  std::optional<Rect> getClipRect() const override;

 private:
  void moveTo(Vec2 offset);
  void dragBy(Vec2 distance);
  void glide(float seconds);
  /// Where content at this offset comes to rest.
  Vec2 nearestRest(Vec2 offset) const;
  bool scrollsHorizontally() const {
    return direction_ == ScrollDirection::Horizontal || direction_ == ScrollDirection::Both;
  }
  bool scrollsVertically() const {
    return direction_ == ScrollDirection::Vertical || direction_ == ScrollDirection::Both;
  }

  Ref<Node> container_;
  Listener<ScrollViewDelegate> delegate_;
  ScrollDirection direction_ = ScrollDirection::Both;
  bool bounces_ = true;
  Ref<Touch> touch_;
  Vec2 home_;          // offset before the player's drag
  Vec2 speed_, last_;  // points a second; offset in the last frame
  Vec2 target_;
  bool gliding_ = false, animating_ = false;
};

}  // namespace eng
