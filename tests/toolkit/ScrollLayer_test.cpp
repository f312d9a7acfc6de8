/*
 * Swipes over, taps on and rebuilds a view of pages, and compares the words that its listener
 * writes down. The pages' buttons and the delegate calls share one log, so its order tells who got
 * a touch and whether the pages slid. swipe() moves in two steps because the way that begins a
 * slide doesn't count towards the page turn. rest() waits until the pages have settled and empties
 * the log.
 */
#include "GameLayer/GeneralLayer/ScrollLayer.h"

#include "GameLayer/GeneralLayer/MenuExt.h"
#include "tests/support/Stage.h"

using namespace eng;

namespace {

using Log = std::vector<std::string>;

class Listening : public Layer, public ScrollLayerDelegate {
 public:
  ENG_CREATE(Listening)
  void scrollLayerScrollingStarted(ScrollLayer*) override { log.push_back("started"); }
  void scrollLayerScrolledToPageNumber(ScrollLayer*, unsigned page) override {
    log.push_back("page " + std::to_string(page));
  }
  Log log;
};

/// A view of 300 × 100 points at (50, 50) with a button in the middle of each page.
class Pages : public Stage {
 protected:
  ScrollLayer* make(int mode, unsigned count = 3) {
    std::vector<Node*> pages;
    for (unsigned i = 0; i < count; ++i) {
      MenuItem* item = MenuItem::create();
      item->setContentSize({60, 40});
      // In the window the button reaches from (170, 80) to (230, 120), around (200, 100).
      item->setPosition(150, 50);
      item->onClick(
          call(listener.get(), [this, i] { listener->log.push_back("pressed " + std::to_string(i)); }));
      pages.push_back(Layer::create());
      pages.back()->addChild(Menu::create(std::vector<MenuItem*>{item}));
    }
    ScrollLayer* layer = ScrollLayer::nodeWithLayers(pages, 0, mode, {300, 100});
    layer->setDelegate(listener.get());
    layer->setPosition(50, 50);
    scene()->addChild(listener);
    scene()->addChild(layer);
    return layer;
  }
  /// What was heard until everything rests.
  Log rest() {
    frame(0.2f);
    frame();
    return std::exchange(listener->log, {});
  }
  /// Slides (the first `start` points only begin it), then moves on by `way`.
  void swipe(Vec2 start, Vec2 way) {
    down({200, 100});
    move(Vec2{200, 100} + start);
    move(Vec2{200, 100} + start + way);
    up(Vec2{200, 100} + start + way);
  }

  const Ref<Listening> listener = Listening::create();
};

}  // namespace

TEST_F(Pages, ASwipeTurnsThePageWhereATapPressesTheButton) {
  ScrollLayer* layer = make(ScrollLayer::kHorizontal);
  tap({200, 100});
  EXPECT_EQ(rest(), (Log{"pressed 0", "page 0"}));
  drag({200, 100}, {173, 100});  // 27 points: 300 ÷ 11 is a little more
  EXPECT_EQ(rest(), (Log{"pressed 0", "page 0"}));
  // 28 points upwards are too far for a press, but they don't lead along the pages, so no slide
  // starts.
  drag({200, 85}, {200, 113});  // across
  EXPECT_EQ(rest(), Log{"page 0"});
  // After the start a quarter of the page has to follow: 300 ÷ 4 = 75, so 74 slides back and 75
  // turns.
  swipe({-28, 0}, {-74, 0});
  EXPECT_EQ(rest(), (Log{"started", "page 0"}));
  swipe({-28, 0}, {-75, 0});
  EXPECT_EQ(rest(), (Log{"started", "page 1"}));
  tap({200, 100});
  EXPECT_EQ(rest(), (Log{"pressed 1", "page 1"}));
  swipe({28, 0}, {100, 0});
  EXPECT_EQ(rest(), (Log{"started", "page 0"}));

  tap({20, 100});  // beside the view, where page 0 would go on
  EXPECT_EQ(rest(), Log{});
  layer->setStealTouches(false);
  down({200, 100});
  // 29 points start the slide, yet the button keeps the touch and is pressed at 180, within its
  // edges.
  move({171, 100});
  up({180, 100});
  EXPECT_EQ(rest(), (Log{"started", "pressed 0", "page 0"}));
}

TEST_F(Pages, StayWithinTheirEnds) {
  ScrollLayer* layer = make(ScrollLayer::kHorizontal, 2);
  const Node* container = layer->getPages()[0]->getParent();
  const auto held = [&](float way) {
    down({200, 100});
    // 28 is just past 300 ÷ 11 = 27.3; the x read below shows that these points don't move the
    // pages.
    move({200 + (way < 0 ? -28.f : 28.f), 100});
    move({200 + (way < 0 ? -28.f : 28.f) + way, 100});
    const float x = container->getPositionX();
    TouchDispatcher::shared()->cancelAll();
    return x;
  };
  EXPECT_FLOAT_EQ(held(80), 80);
  // Until now page 0 could be pulled past its edge; a margin of 0 holds it there.
  layer->setMarginOffset(0);
  EXPECT_FLOAT_EQ(held(80), 0);
  EXPECT_FLOAT_EQ(held(-80), -80);
  EXPECT_FLOAT_EQ(container->getPositionX(), 0) << "a cancelled touch leaves the page as it was";
  layer->selectPage(1);
  swipe({-28, 0}, {-100, 0});
  EXPECT_EQ(rest().back(), "page 1");
}

TEST_F(Pages, ComeAndGo) {
  ScrollLayer* layer = make(ScrollLayer::kHorizontal);
  layer->selectPage(2);
  // The pages are 0 to 2, so 3 is ignored; selectPage() tells the listener nothing.
  layer->moveToPage(3);
  EXPECT_EQ(rest(), Log{});
  EXPECT_EQ(layer->getCurrentScreen(), 2);
  layer->removePageWithNumber(2);
  // Page 2 was the current one, so the one before it takes over and is announced.
  EXPECT_EQ(rest(), Log{"page 1"});
  layer->addPage(Layer::create(), 0);
  EXPECT_EQ(layer->getPages()[2]->getPositionX(), 600);
  while (layer->getTotalScreens() > 0) layer->removePage(layer->getPages().front());
  // With no pages left a swipe has nothing to turn, and the number stays 0.
  swipe({-28, 0}, {-100, 0});
  EXPECT_EQ(layer->getCurrentScreen(), 0);

  // The pages rest where they were told to, whatever was under way.
  ScrollLayer* other = make(ScrollLayer::kHorizontal);
  other->moveToPage(1);
  frame(0.05f);
  other->selectPage(2);
  rest();
  EXPECT_FLOAT_EQ(other->getPages()[0]->getParent()->getPositionX(), -600);
}

TEST_F(Pages, OneBelowTheOther) {
  ScrollLayer* layer = make(0);
  // Here the height of 100 counts: 10 is past 100 ÷ 11 = 9.1, and 26 is past 100 ÷ 4 = 25.
  swipe({0, 10}, {0, 26});
  EXPECT_EQ(rest(), (Log{"started", "page 1"}));
  EXPECT_FLOAT_EQ(layer->getPages()[0]->getParent()->getPositionY(), 100);
  tap({200, 200});  // where the first page's button lies now, unseen
  EXPECT_EQ(rest(), Log{});
  tap({200, 100});
  EXPECT_EQ(rest(), (Log{"pressed 1", "page 1"}));
}

TEST_F(Pages, ASecondFingerAndALostOneChangeNothing) {
  ScrollLayer* layer = make(ScrollLayer::kHorizontal);
  down({200, 100});
  move({172, 100});
  // Finger 1 comes and goes in mid-slide, and the pages still follow the first finger for 100
  // points.
  TouchDispatcher::shared()->touchDown(1, {100, 100});
  TouchDispatcher::shared()->touchUp(1, {100, 100});
  move({72, 100});
  up({72, 100});
  EXPECT_EQ(rest(), (Log{"started", "page 1"}));

  down({200, 100});
  move({100, 100});
  layer->setTouchEnabled(false);
  // Switching touches off during a slide puts page 1 back in its place at once, without a frame.
  EXPECT_FLOAT_EQ(layer->getPages()[0]->getParent()->getPositionX(), -300);
  up({100, 100});
  layer->setTouchEnabled(true);
  rest();
  tap({200, 100});
  EXPECT_EQ(rest(), (Log{"pressed 1", "page 1"}));

  // Its window closes while the page turns, and opens again.
  const Ref<Node> kept = layer;
  swipe({28, 0}, {100, 0});
  // `kept` holds the layer while it has no parent. The turn waits, and page 0 is told of once the
  // layer is back in the scene.
  layer->removeFromParent();
  up({200, 100});
  EXPECT_EQ(rest(), Log{"started"});
  scene()->addChild(layer);
  EXPECT_EQ(rest(), Log{"page 0"});
}

TEST_F(Pages, AMenuOverThemMayLetTheirTouchesThrough) {
  for (const bool swallows : {false, true}) {
    ScrollLayer* layer = make(ScrollLayer::kHorizontal);
    layer->setTouchPriority(-1);
    MenuItem* item = MenuItem::create();
    item->setContentSize({300, 100});
    item->setPosition(200, 100);
    item->onClick(call(listener.get(), [this] { listener->log.push_back("menu"); }));
    MenuExt* menu = MenuExt::createWithArray({item});
    menu->setTouchSwallows(swallows);
    scene()->addChild(menu);

    // 3² + 4² = 5², so the finger moved 5 points, which still counts as a click; with 4.1 it is
    // 5.08 and too far.
    drag({80, 100}, {83, 104});  // 5 points, beside the pages' button
    EXPECT_EQ(rest(), swallows ? Log{"menu"} : (Log{"menu", "page 0"}));
    drag({80, 100}, {83, 104.1f});
    EXPECT_EQ(rest(), swallows ? Log{} : Log{"page 0"});
    EXPECT_FALSE(item->isSelected());
    // make() adds the listener again in the next round, so it has to leave the scene here.
    scene()->removeAllChildren();
  }
}
