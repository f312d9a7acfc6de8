#pragma once

#include "GameLayer/GeneralLayer/ScrollLayer.h"
#include "engine/text/Label.h"
#include "engine/ui/MenuItem.h"

/// Base of the grids and lists that the player turns page by page. Only the page that he sees and those
/// beside it have cells.
///
///     bool FriendsLayer::init() {
///       return PagedLayer::init({.view = {44, 50, 392, 196}, .columns = 4, .rows = 2, .step = {100, 85}});
///     }
///     Node* FriendsLayer::makeCell(int index) { … }  // a menu item, or any other node
///     friends->reload(10);
class PagedLayer : public eng::Layer, public ScrollLayerDelegate {
 public:
  struct Grid {
    eng::Rect view;  // in this layer
    int columns = 1, rows = 1;
    /// Where the lower left cell stands on its page, and the way to the next ones.
    eng::Vec2 first = {}, step = {};
    bool isVertical = false;  // how the pages are turned
    bool showsEmpty = false;  // the last page has all its cells, and there is always one
    bool loadsAhead = true;   // false: a page gets its cells only when it is reached
  };
  bool init(const Grid& grid);

  /// Makes the cells anew, for this many things. The player stays on his page, or the last one there is.
  void reload(int count);
  int getCount() const { return count_; }
  int getPage() const { return page_; }
  int getPageCount() const;
  /// The nearest one there is.
  void showPage(int page);
  /// "2/5", in the middle of this place; nothing while there are no pages.
  eng::Label* addPageLabel(eng::Vec2 place, float fontSize, eng::Color color = eng::colors::black);
  /// Arrows that turn to the page before and the next one, each where there is one.
  void addPageButtons(eng::Vec2 before, eng::Vec2 next);

  void scrollLayerScrolledToPageNumber(ScrollLayer* layer, unsigned page) override;

 protected:
  /// The grid places the cell and gives it its index as tag. Indices from `getCount()` on are for empty
  /// cells.
  virtual eng::Node* makeCell(int index) = 0;
  /// Whether the things from `first` on are at hand. Where they must be fetched, `reload` is called when they
  /// have come.
  virtual bool hasThings(int first, int count) { return true; }
  virtual void pageChanged() {}
  /// Null while its page has no cells.
  eng::Node* getCell(int index) const;

 private:
  int getPageSize() const { return grid_.columns * grid_.rows; }
  void makePages();
  void fillPages();
  void fillPage(int page);

  Grid grid_;
  int count_ = 0, page_ = 0;
  eng::Ref<ScrollLayer> pages_;
  eng::Ref<eng::Label> label_;
  eng::Ref<eng::MenuItem> before_, next_;
};
