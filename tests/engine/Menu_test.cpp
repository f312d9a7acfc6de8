/*
 * Drives menus with simulated touches from Stage and compares the calls an Item writes into a log.
 * A Below layer under the menu counts the touches that the menu let through, which shows whether a
 * touch was claimed.
 */
#include "engine/ui/Menu.h"

#include "engine/ui/ControlButton.h"
#include "engine/ui/ScrollView.h"
#include "tests/support/Stage.h"

using namespace eng;

namespace {

/// Writes down what happens to it.
class Item : public MenuItem {
 public:
  static Item* create(Vec2 middle, std::vector<std::string>& log) {
    Item* item = eng::create<Item>();
    item->setContentSize({40, 20});
    item->setPosition(middle);
    // Only a pointer is kept, so the log must outlive the item.
    item->log = &log;
    item->onClick(call(item, [item] { item->log->push_back("clicked"); }));
    return item;
  }
  void selected() override {
    MenuItem::selected();
    log->push_back("selected");
  }
  void unselected() override {
    MenuItem::unselected();
    log->push_back("unselected");
  }
  std::vector<std::string>* log = nullptr;
};

/// A layer that takes what nobody before it swallowed.
class Below : public Layer {
 public:
  ENG_CREATE(Below)
  bool init() override {
    takeTouches(0);
    return Layer::init();
  }
  // The count is never zero after the increment, so this returns true and claims the touch.
  bool onTouchBegan(Touch*, TouchEvent*) override { return ++touches; }
  int touches = 0;
};

using Log = std::vector<std::string>;

class MenuTest : public Stage {
 protected:
  MenuTest() {
    scene()->addChild(below);
    scene()->addChild(menu);
  }
  // Empties the log too, so each check sees only what happened since the last one.
  Log take() { return std::exchange(log, {}); }

  Log log;
  Below* below = Below::create();
  // Must stay between log, which it is given, and menu, which is built from it: members are
  // initialised in the order of their declaration.
  Item* item = Item::create({100, 100}, log);
  Menu* menu = Menu::create(std::vector<MenuItem*>{item});
};

}  // namespace

TEST_F(MenuTest, PressesWhatIsUnderTheFingerAtTheEnd) {
  tap({100, 100});
  EXPECT_EQ(take(), (Log{"selected", "unselected", "clicked"}));
  drag({100, 100}, {200, 100});
  EXPECT_EQ(take(), (Log{"selected", "unselected"}));
  // The item spans 80 to 120 across, so 200 is off it and 101 on it again. Coming back selects it
  // anew, and the release counts as a click.
  down({100, 100});
  move({200, 100});
  move({101, 100});
  up({101, 100});
  EXPECT_EQ(take(), (Log{"selected", "unselected", "selected", "unselected", "clicked"}));
  down({100, 100});
  TouchDispatcher::shared()->cancelAll();
  EXPECT_EQ(take(), (Log{"selected", "unselected"}));
  down({100, 100});
  // A menu hidden during a press lets go of its item without a click.
  menu->setVisible(false);
  up({100, 100});
  EXPECT_EQ(take(), (Log{"selected", "unselected"}));
  EXPECT_EQ(below->touches, 0);
}

TEST_F(MenuTest, ClaimsNothingWhereNoItemCanBePressed) {
  const std::pair<const char*, std::function<void()>> cases[] = {
      {"disabled item", [&] { item->setEnabled(false); }},
      {"hidden item", [&] { item->setVisible(false); }},
      {"disabled menu", [&] { menu->setEnabled(false); }},
      {"hidden scene", [&] { scene()->setVisible(false); }},
      {"flattened menu", [&] { menu->setScale(0); }},
  };
  // First makes sure that below hears a tap beside the item, so that a count of 1 in the loop
  // means something.
  tap({200, 100});
  EXPECT_EQ(below->touches, 1);
  for (const auto& [name, change] : cases) {
    below->touches = 0;
    change();
    tap({100, 100});
    EXPECT_EQ(below->touches, 1) << name;
    EXPECT_EQ(take(), Log{}) << name;
    // Each case changes one of these, so all are put back before the next.
    item->setEnabled(true);
    item->setVisible(true);
    menu->setEnabled(true);
    scene()->setVisible(true);
    menu->setScale(1);
  }
  item->setEnabled(false);
  // Called directly, without any touch, a disabled item still does nothing.
  item->activate();
  EXPECT_EQ(take(), Log{});
}

TEST_F(MenuTest, AHandlerMayLightItsTabAndCloseItsWindow) {
  // The handler drops the menu while the menu is still handling the touch, so the menu must
  // survive its own call. The item must still be selected afterwards, so nothing may unselect it
  // once the handler has run.
  item->onClick(call(item, [this] {
    item->selected();
    menu->removeFromParent();
    drainReleasePool();
  }));
  const Ref<Item> kept = item;
  tap({100, 100});
  EXPECT_TRUE(kept->isSelected());
}

TEST_F(MenuTest, ItemsStandSideBySideAroundTheOrigin) {
  Item* second = Item::create({}, log);
  second->setAnchorPoint(0, 0);
  menu->addChild(second);
  menu->alignItemsHorizontally();
  // Two widths of 40 and a gap of 5 make 85, so the row starts at -42.5 and the second item at
  // 2.5. The second's different anchor doesn't shift its box.
  EXPECT_EQ(item->getBoundingBox(), Rect(-42.5, -10, 40, 20));
  EXPECT_EQ(second->getBoundingBox(), Rect(2.5, -10, 40, 20));
}

TEST(MenuItemImage, ShowsThePictureOfItsState) {
  const auto picture = [](float width) {
    Node* node = Node::create();
    node->setContentSize({width, 10});
    return node;
  };
  Node *normal = picture(10), *selected = picture(20), *disabled = picture(30);
  MenuItemImage* item = MenuItemImage::create(normal, selected, disabled);
  const auto shown = [&] {
    return std::vector<bool>{normal->isVisible(), selected->isVisible(), disabled->isVisible()};
  };
  EXPECT_EQ(item->getContentSize().width, 10);
  EXPECT_EQ(shown(), (std::vector<bool>{true, false, false}));
  item->selected();
  EXPECT_EQ(shown(), (std::vector<bool>{false, true, false}));
  item->setEnabled(false);
  EXPECT_EQ(shown(), (std::vector<bool>{false, false, true}));
  item->setEnabled(true);
  // Without a picture for being selected, the normal one has to show.
  item->setSelectedImage(nullptr);
  EXPECT_TRUE(normal->isVisible());
}
