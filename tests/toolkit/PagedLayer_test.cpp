/*
 * Turns and reloads a small paged shelf to check which cells get built, and when. The shelf writes
 * down the indexes it is asked to make, and a test empties that list before the next step, so that
 * it finds just the new ones. Labels and clicks show that page numbers and cells agree.
 */
#include "GameLayer/GeneralLayer/PagedLayer.h"

#include <gmock/gmock.h>

#include "engine/ui/MenuItem.h"
#include "tests/toolkit/Screen.h"

using namespace eng;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Pages of 2 × 2 cells of 50 points.
class Shelf : public PagedLayer {
 public:
  ENG_CREATE(Shelf)
  bool init(bool showsEmpty, bool loadsAhead) {
    return PagedLayer::init({.view = {100, 100, 100, 100},
                             .columns = 2,
                             .rows = 2,
                             .step = {50, 50},
                             .showsEmpty = showsEmpty,
                             .loadsAhead = loadsAhead});
  }
  Node* makeCell(int index) override {
    made.push_back(index);
    MenuItem* cell = MenuItem::create();
    cell->setContentSize({50, 50});
    cell->setAnchorPoint(0, 0);
    cell->onClick(call(this, [this](Node* sender) { pressed = sender->getTag(); }));
    return cell;
  }
  // With the default of 1000 the cells of these tests count as fetched; a lower number holds later
  // pages back.
  bool hasThings(int first, int count) override { return first + count <= fetched; }
  using PagedLayer::getCell;

  std::vector<int> made;
  int pressed = -1, fetched = 1000;
};

class PagedCells : public Screen {
 protected:
  Shelf* add(bool showsEmpty, bool loadsAhead) {
    Shelf* shelf = Shelf::create(showsEmpty, loadsAhead);
    shelf->addPageLabel({150, 90}, 10);
    scene()->addChild(shelf);
    return shelf;
  }
  // Drags 80 of the page's 100 points to the left, then gives the turn time to end.
  void turnOn() {
    down({190, 150});
    move({170, 150});
    move({110, 150});
    up({110, 150});
    frame(0.1f);
    frame(0.01f);
  }
};

}  // namespace

TEST_F(PagedCells, AreMadeWhenTheyComeNear) {
  Shelf* shelf = add(false, true);
  shelf->reload(17);
  // 17 cells at 4 a page make 5 pages; loadsAhead has page 1 made together with page 0.
  EXPECT_THAT(std::exchange(shelf->made, {}), ElementsAre(0, 1, 2, 3, 4, 5, 6, 7));
  EXPECT_TRUE(shows("1/5"));
  turnOn();
  EXPECT_THAT(std::exchange(shelf->made, {}), ElementsAre(8, 9, 10, 11));
  EXPECT_TRUE(shows("2/5"));
  EXPECT_EQ(shelf->pressed, -1);
  tap({110, 190});
  EXPECT_EQ(shelf->pressed, 4) << "the upper left one";
  tap({190, 110});
  EXPECT_EQ(shelf->pressed, 7);

  // A number beyond the end gives the last page, with cell 16; cell 4 of page 1 is gone by then.
  shelf->showPage(9);
  EXPECT_TRUE(shows("5/5"));
  EXPECT_EQ(shelf->getCell(4), nullptr);
  EXPECT_NE(shelf->getCell(16), nullptr);
  shelf->reload(9);
  EXPECT_TRUE(shows("3/3")) << "the last page that is left";
  shelf->reload(0);
  EXPECT_FALSE(shows("0/0")) << "no pages to tell of";
}

TEST_F(PagedCells, MayBeEmptyOrComeLater) {
  Shelf* shelf = add(true, false);
  shelf->reload(0);
  EXPECT_THAT(std::exchange(shelf->made, {}), ElementsAre(0, 1, 2, 3));
  EXPECT_TRUE(shows("1/1"));
  shelf->fetched = 4;
  shelf->reload(6);
  EXPECT_THAT(std::exchange(shelf->made, {}), ElementsAre(0, 1, 2, 3));
  turnOn();
  // Page 1 needs cells 4 and 5, and 4 + 2 is more than the 4 fetched.
  EXPECT_THAT(shelf->made, IsEmpty());
  shelf->fetched = 6;
  shelf->reload(6);
  // Now 4 + 2 = 6 is enough, and showsEmpty fills the page up with cells 6 and 7.
  EXPECT_THAT(shelf->made, ElementsAre(4, 5, 6, 7));
  EXPECT_TRUE(shows("2/2"));
}
