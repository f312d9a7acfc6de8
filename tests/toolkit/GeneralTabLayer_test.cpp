/*
 * Opens a window with three tabs and checks how it answers to touches, lights and closing. Each
 * choice of a tab adds its tag to chosen_, so the string tells which tabs were reported and how
 * often. Touches go to the middle of the real buttons in world coordinates, so they take the same
 * way as a finger's.
 */
#include "GameLayer/GeneralLayer/Spare/GeneralTabLayer.h"

#include "tests/toolkit/Screen.h"

using namespace eng;

namespace {

class TabbedWindows : public Screen {
 protected:
  GeneralTabLayer* open(Node* parent) {
    auto* tabs = GeneralTabLayer::InitLayer(
        {"a", "b", "c"}, call(scene(), [this](Node* tab) { chosen_ += std::to_string(tab->getTag()); }),
        "Bag", {});
    tabs->setPosition(0, -100);  // its upper part is in the window
    parent->addChild(tabs);
    return tabs;
  }
  static void touch(Node* item) { tap(item->convertToWorldSpace(Rect({}, item->getContentSize()).middle())); }
  static MenuItem* closeButton(Node* tabs) {
    // The close button is found as the one that is no MenuItemMove.
    return find<MenuItemButton>([](MenuItemButton* it) { return !dynamic_cast<MenuItemMove*>(it); }, tabs);
  }

  std::string chosen_;
};

}  // namespace

TEST_F(TabbedWindows, ChangeTheirTab) {
  GeneralTabLayer* tabs = open(scene());
  const auto y = [&](int tag) { return tabs->GetTabButton(tag)->getPositionY(); };
  touch(tabs->GetTabButton(0));
  EXPECT_EQ(chosen_, "") << "it is chosen from the start";
  // The chosen tab sits one point lower than the others.
  EXPECT_EQ(y(0), y(1) - 1);

  // The light is one child of the tab's button. Lighting it again adds no second one, and choosing
  // the tab takes it away.
  tabs->SetBtnLightByTag(1);
  const int children = int(tabs->GetTabButton(1)->getChildren().size());
  tabs->SetBtnLightByTag(1);
  EXPECT_EQ(tabs->GetTabButton(1)->getChildren().size(), children);
  touch(tabs->GetTabButton(1));
  touch(tabs->GetTabButton(1));
  EXPECT_EQ(chosen_, "1");
  EXPECT_EQ(tabs->GetTabButton(1)->getChildren().size(), children - 1) << "the light stays";
  EXPECT_EQ(y(1), y(0) - 1);

  tabs->selectTabBtnByTag(2);
  // There is no tab 7, so nothing is reported for it.
  tabs->selectTabBtnByTag(7);
  EXPECT_EQ(chosen_, "12");
  tabs->setTabTouchEnabled(false);
  touch(tabs->GetTabButton(0));
  EXPECT_EQ(chosen_, "12");
}

// The closing takes more than 0.2 s and at most 0.4 s, and no tab can be chosen meanwhile. Tabs in
// a window of their own take that window along; those placed right on the scene go alone.
TEST_F(TabbedWindows, Close) {
  for (const bool hasWindow : {true, false}) {
    const Ref<Node> window = Node::create();
    if (hasWindow) scene()->addChild(window);
    const Weak<GeneralTabLayer> tabs = open(hasWindow ? window.get() : scene());
    touch(closeButton(tabs));
    touch(tabs->GetTabButton(1));
    EXPECT_EQ(chosen_, "") << "it is closing";
    frame(0.2f);
    EXPECT_TRUE(tabs->isRunning());
    frame(0.2f);
    // The Weak is empty if the tabs are freed by now, so it is tested before its use.
    EXPECT_FALSE(tabs && tabs->isRunning());
    EXPECT_FALSE(window->getParent());
  }

  // Its owner decides.
  GeneralTabLayer* tabs = open(scene());
  int asked = 0;
  // With a callback the tabs stay open until the owner acts. The first touch also turns further
  // touches off, so the second isn't counted, and setTabTouchEnabled() has to turn them on again.
  tabs->SetCloseCallBack(call(scene(), [&] { ++asked; }));
  touch(closeButton(tabs));
  touch(closeButton(tabs));
  frame(1);
  EXPECT_EQ(asked, 1);
  EXPECT_TRUE(tabs->isRunning());
  tabs->setTabTouchEnabled(true);
  touch(closeButton(tabs));
  EXPECT_EQ(asked, 2);
}
