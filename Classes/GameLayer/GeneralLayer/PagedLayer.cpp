#include "GameLayer/GeneralLayer/PagedLayer.h"

#include <algorithm>

#include "GameFunction.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "engine/ui/Menu.h"

using namespace eng;

static constexpr int kCells = 50;  // tag of a page's menu

bool PagedLayer::init(const Grid& grid) {
  if (!Layer::init()) return false;
  grid_ = grid;
  makePages();
  return true;
}

int PagedLayer::getPageCount() const {
  return std::max((count_ + getPageSize() - 1) / getPageSize(), grid_.showsEmpty ? 1 : 0);
}

void PagedLayer::makePages() {
  if (pages_) pages_->removeFromParent();
  std::vector<Node*> pages(std::max(1, getPageCount()));
  std::ranges::generate(pages, [] { return Node::create(); });
  pages_ = ScrollLayer::nodeWithLayers(pages, 0, grid_.isVertical ? 0 : ScrollLayer::kHorizontal,
                                       grid_.view.size());
  pages_->setPosition(grid_.view.origin());
  pages_->setDelegate(this);
  addChild(pages_);
}

void PagedLayer::reload(int count) {
  count_ = count;
  if (int(pages_->getTotalScreens()) != std::max(1, getPageCount())) makePages();
  for (Node* page : pages_->getPages()) page->removeAllChildren();
  showPage(page_);
}

void PagedLayer::showPage(int page) {
  page_ = std::clamp(page, 0, std::max(0, getPageCount() - 1));
  pages_->selectPage(page_);
  fillPages();
}

void PagedLayer::scrollLayerScrolledToPageNumber(ScrollLayer*, unsigned page) {
  if (int(page) == page_) return;
  page_ = int(page);
  fillPages();
}

void PagedLayer::fillPages() {
  const int count = getPageCount();
  for (int i = 0; i < count; ++i)
    if (std::abs(i - page_) > 1) pages_->getPages()[i]->removeAllChildren();
  fillPage(page_);
  if (grid_.loadsAhead)
    for (const int neighbour : {page_ + 1, page_ - 1}) fillPage(neighbour);
  if (label_) label_->setString(count ? std::to_string(page_ + 1) + "/" + std::to_string(count) : "");
  if (before_) {
    before_->setVisible(page_ > 0);
    next_->setVisible(page_ + 1 < count);
  }
  pageChanged();
}

void PagedLayer::fillPage(int page) {
  if (page < 0 || page >= getPageCount()) return;
  const Ref<Node> place = pages_->getPages()[page];
  const int first = page * getPageSize();
  const int things = std::clamp(count_ - first, 0, getPageSize());
  if (place->getChildByTag(kCells) || !hasThings(first, things)) return;
  Menu* cells = Menu::create();
  for (int i = 0; i < (grid_.showsEmpty ? getPageSize() : things); ++i) {
    Node* cell = makeCell(first + i);
    const int column = i % grid_.columns, row = grid_.rows - 1 - i / grid_.columns;
    cell->setPosition(grid_.first + Vec2{grid_.step.x * float(column), grid_.step.y * float(row)});
    cells->addChild(cell, 0, first + i);
  }
  place->addChild(cells, 0, kCells);
}

Node* PagedLayer::getCell(int index) const {
  const int page = index / getPageSize();
  if (index < 0 || page >= int(pages_->getTotalScreens())) return nullptr;
  const Node* cells = pages_->getPages()[page]->getChildByTag(kCells);
  return cells ? cells->getChildByTag(index) : nullptr;
}

Label* PagedLayer::addPageLabel(Vec2 place, float fontSize, Color color) {
  label_ = LabelTTFAutoResize::create("", "HYb1gj", fontSize);
  label_->setColor(color);
  label_->setPosition(place);
  addChild(label_, 4);
  return label_;
}

void PagedLayer::addPageButtons(Vec2 before, Vec2 next) {
  Menu* menu = Menu::create();
  addChild(menu, 4);
  const auto add = [this, menu](const char* frame, Vec2 place, int step) {
    const auto turn = [this, step] {
      playWAV("Sound/btn_click.wav");
      pages_->moveToPage(unsigned(page_ + step));
    };
    return parts::button(menu, frame, place, call(this, turn));
  };
  before_ = add("btn_left", before, -1);
  next_ = add("btn_right", next, 1);
  fillPages();
}
