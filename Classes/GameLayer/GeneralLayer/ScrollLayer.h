#pragma once

#include "engine/scene/Layer.h"

class ScrollLayer;

class ScrollLayerDelegate {
 public:
  virtual ~ScrollLayerDelegate() = default;
  /// A drag has begun to move the pages.
  virtual void scrollLayerScrollingStarted(ScrollLayer* layer) {}
  /// The pages have come to rest, also where the page is still the same.
  virtual void scrollLayerScrolledToPageNumber(ScrollLayer* layer, unsigned page) {}
};

/// Pages of equal size, side by side or one below the other, of which the player sees one at a time and turns
/// them with a swipe. Buttons on the pages work as usual, but a drag, whichever way it goes, presses none.
class ScrollLayer : public eng::Layer {
 public:
  static constexpr int kHorizontal = 1;

  /// Any mode but `kHorizontal` is vertical. Neighbouring pages overlap by `widthOffset`.
  static ScrollLayer* nodeWithLayers(const std::vector<eng::Node*>& pages, int widthOffset, int scrollMode,
                                     eng::Size viewSize);
  bool initWithLayers(const std::vector<eng::Node*>& pages, int widthOffset, int scrollMode,
                      eng::Size viewSize);

  template <class T>
  void setDelegate(T* delegate) {
    delegate_ = delegate;
  }

  // --- pages, from 0. Numbers of pages that don't exist are ignored.
  unsigned getTotalScreens() const { return unsigned(pages_.size()); }
  unsigned getCurrentScreen() const { return currentScreen_; }
  const std::vector<eng::Ref<eng::Node>>& getPages() const { return pages_; }
  /// Glides there and tells the delegate in the end.
  void moveToPage(unsigned page);
  /// Shows the page at once and tells nobody.
  void selectPage(unsigned page);
  void addPage(eng::Node* page) { addPage(page, getTotalScreens()); }
  void addPage(eng::Node* page, unsigned index);
  void removePage(eng::Node* page);
  void removePageWithNumber(unsigned index);
  /// Puts every page in its place; needed only after a change of the overlap.
  void updatePages();
  unsigned pageNumberForPosition(eng::Vec2 position) const;
  eng::Vec2 positionForPageWithNumber(unsigned page) const;

  // --- how it feels
  void setPagesWidthOffset(float offset) { pagesWidthOffset_ = offset; }
  float getPagesWidthOffset() const { return pagesWidthOffset_; }
  /// How far a finger goes, in points, before the pages follow it, and how far until they turn.
  void setMinimumTouchLengthToSlide(float length) { slideLength_ = length; }
  float getMinimumTouchLengthToSlide() const { return slideLength_; }
  void setMinimumTouchLengthToChangePage(float length) { changePageLength_ = length; }
  float getMinimumTouchLengthToChangePage() const { return changePageLength_; }
  /// How far the pages follow a finger beyond the first and the last one: the window's length (as it is) lets
  /// them follow it all the way, 0 not at all.
  void setMarginOffset(float offset) { marginOffset_ = offset; }
  float getMarginOffset() const { return marginOffset_; }
  /// Whether a drag takes the touch from the buttons on the pages.
  void setStealTouches(bool steal) { stealTouches_ = steal; }
  bool getStealTouches() const { return stealTouches_; }
  void setClipsToBounds(bool clips) { clipsToBounds_ = clips; }
  bool getClipsToBounds() const { return clipsToBounds_; }

  // --- a dot for each page. The position is the middle of their row, in the parent's points.
  void setShowPagesIndicator(bool show) { showPagesIndicator_ = show; }
  bool getShowPagesIndicator() const { return showPagesIndicator_; }
  void setPagesIndicatorPosition(eng::Vec2 position) { pagesIndicatorPosition_ = position; }
  eng::Vec2 getPagesIndicatorPosition() const { return pagesIndicatorPosition_; }
  void setPagesIndicatorOffsetY(float down) { pagesIndicatorPosition_.y -= down; }

  void setTouchEnabled(bool enabled) override;
  bool onTouchBegan(eng::Touch* touch, eng::TouchEvent* event) override;
  void onTouchMoved(eng::Touch* touch, eng::TouchEvent* event) override;
  void onTouchEnded(eng::Touch* touch, eng::TouchEvent* event) override;
  void onTouchCancelled(eng::Touch* touch, eng::TouchEvent* event) override;
  void onEnter() override;
  void visit(eng::Renderer& renderer, const eng::Transform& parent, float parentOpacity) override;
  std::optional<eng::Rect> getClipRect() const override;

 private:
  /// A place or a way along the row of pages, towards the last one.
  float along(eng::Vec2 v) const { return isHorizontal_ ? -v.x : v.y; }
  float lengthOf(eng::Size size) const { return isHorizontal_ ? size.width : size.height; }
  /// From one page to the next.
  float getPitch() const;
  unsigned getLastPage() const { return pages_.empty() ? 0 : getTotalScreens() - 1; }
  eng::Vec2 containerAt(float place) const;
  void takeFromButtons(eng::Touch* touch);
  void slide(float way);
  void moveToPageEnded();
  void dropTouch();
  void drawPagesIndicator(eng::Renderer& renderer, const eng::Transform& parent, float opacity) const;

  eng::Listener<ScrollLayerDelegate> delegate_;
  eng::Ref<eng::Node> container_;
  std::vector<eng::Ref<eng::Node>> pages_;
  unsigned currentScreen_ = 0;
  bool isHorizontal_ = true, stealTouches_ = true, clipsToBounds_ = true, showPagesIndicator_ = false;
  float pagesWidthOffset_ = 0, slideLength_ = 0, changePageLength_ = 0, marginOffset_ = 0, dragScale_ = 1;
  eng::Vec2 pagesIndicatorPosition_;

  eng::Weak<eng::Touch> touch_;
  float swipeStart_ = 0;
  bool isSliding_ = false, isStealing_ = false;
};
