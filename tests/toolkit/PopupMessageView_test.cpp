/*
 * Checks the message bubble's size, its place in the window and how long it stays after a touch.
 * One shared bubble serves the pages in turn, so the later tests look it up in the scene, where
 * null means that it is hidden or taken off. Areas on a page open it, and the counting layer of
 * Screen tells whether a touch went further.
 */
#include "GameLayer/GeneralLayer/PopupMessageView.h"

#include "GameLayer/GeneralLayer/PopupActiveAreaView.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "tests/toolkit/Screen.h"

using namespace eng;

namespace {

class Tips : public Screen {
 protected:
  static PopupMessageView* shown() {
    return find<PopupMessageView>([](auto*) { return true; });
  }
  static Size plateOf(PopupMessageView* bubble) {
    return find<NineSlice>([](auto*) { return true; }, bubble)->getContentSize();
  }
  Node* addPage() {
    Node* page = Node::create();
    scene()->addChild(page);
    return page;
  }
  static PopupActiveAreaView* addArea(Node* page, const Rect& rect, const std::string& text) {
    PopupActiveAreaView* area = PopupActiveAreaView::areaWithFrame(rect);
    area->setMessage(text, page);
    page->addChild(area);
    return area;
  }

  // Wider than 200 points in one line, so it shows where text gets wrapped.
  const std::string long_ = std::string(60, 'm');
};

}  // namespace

TEST_F(Tips, AreAsLargeAsTheirText) {
  PopupMessageView* bubble = PopupMessageView::GetsharedInstance();
  bubble->showAlertView();
  const auto sizeOf = [&](const std::string& text) {
    bubble->setMessage(text);
    return bubble->getContentSize();
  };
  const Size line = sizeOf("one");
  EXPECT_EQ(plateOf(bubble), (Size{line.width + 15, line.height * 2.5f}));
  EXPECT_FLOAT_EQ(sizeOf("one\ntwo").height, 2 * line.height);
  EXPECT_FLOAT_EQ(sizeOf("one\ntwo\nthree\nfour").height, 4 * line.height);
  EXPECT_GT(sizeOf(long_).width, 200) << "a single line stays one";
  EXPECT_NEAR(sizeOf("one\n" + long_ + "\nthree").width, 200, 0.1);
  EXPECT_GT(bubble->getContentSize().height, 4 * line.height);
  EXPECT_EQ(sizeOf("one"), line) << "nothing of the text before stays";

  bubble->setLongMessage("one");
  EXPECT_EQ(bubble->getContentSize(), line);
  bubble->setLongMessage(long_);
  EXPECT_NEAR(bubble->getContentSize().width, 200, 0.1);
  // A long message gets a plate of 1.5 times its text's height, where the single line above got
  // 2.5 times.
  EXPECT_FLOAT_EQ(plateOf(bubble).height, bubble->getContentSize().height * 1.5f);
}

TEST_F(Tips, StandInTheWindow) {
  // A page that is moved: places count from it.
  Node* page = addPage();
  page->setPosition(-40, 20);
  // A corner of -1 is worked out in the loop, as it depends on the text's size. Otherwise the text
  // starts 30 above the place, 100 + 30 = 130, and an x of 5 is moved in to 10.
  const struct {
    Vec2 place, corner;  // of the window; the plate is 7.5 points wider on each side
  } cases[] = {
      {{100, 100}, {100, 130}}, {{5, 100}, {10, 130}}, {{475, 100}, {-1, 130}}, {{100, 310}, {100, -1}}};
  for (const auto& it : cases) {
    // The page stands at (-40, 20), so the window's (100, 100) is passed as (140, 80).
    gShowPopMessage(page, "Max:5000", it.place - page->getPosition(), 4, 1);
    ASSERT_TRUE(shown());
    const Vec2 corner = page->convertToWorldSpace(shown()->getPosition());
    const Size text = shown()->getContentSize(), plate = plateOf(shown());
    EXPECT_FLOAT_EQ(corner.x, it.corner.x >= 0 ? it.corner.x : 480 - 7.5f - text.width);
    EXPECT_FLOAT_EQ(corner.y, it.corner.y >= 0 ? it.corner.y : 320 - (plate.height - text.height) / 2);
  }
}

TEST_F(Tips, PopUpOverWhatIsTouched) {
  Node* page = addPage();
  int told = 0;
  PopupActiveAreaView* area = addArea(page, {100, 100, 20, 20}, "gold");
  area->setDelegate(call(area, [&](Node* sender) { told += sender == area; }));
  tap({90, 110});
  EXPECT_FALSE(shown());
  EXPECT_EQ(reachedBelow(), 1);
  tap({110, 110});
  EXPECT_TRUE(shows("gold"));
  EXPECT_EQ(told, 1);
  EXPECT_EQ(reachedBelow(), 0);

  frame(3);
  tap({110, 110});
  frame(3);
  // 6 seconds have passed since the first tap but 3 since the second; 1.1 more are enough to end
  // it.
  EXPECT_TRUE(shown()) << "its time started anew";
  frame(1.1f);
  EXPECT_FALSE(shown());

  // Another page takes the bubble over; then a touch on it hides it, and nothing below hears that.
  Node* other = addPage();
  addArea(other, {300, 100, 20, 20}, "magicka");
  tap({110, 110});
  tap({310, 110});
  EXPECT_EQ(shown()->getParent(), other);
  EXPECT_FALSE(shows("gold"));
  tap(shown()->convertToWorldSpace({5, 5}));
  EXPECT_FALSE(shown());
  // Covers the four taps since the last look, the one on the bubble among them.
  EXPECT_EQ(reachedBelow(), 0);

  // The page closes with the bubble on it.
  tap({310, 110});
  // The bubble is a child of this page now, and still has to serve the next one.
  other->removeFromParent();
  frame();
  tap({110, 110});
  EXPECT_TRUE(shows("gold"));

  page->setVisible(false);
  frame(5);
  tap({110, 110});
  // Shown again before the look, as find() skips hidden pages and would miss a bubble there.
  page->setVisible(true);
  EXPECT_FALSE(shown()) << "an area of a hidden page";
}
