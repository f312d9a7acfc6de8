/*
 * Checks the title's font and colours, the growing under a finger and the fading of buttons. For
 * touches add() puts a button into a menu at 100, 100, where down() and up() meet it. Time passes
 * only in frame(), so a scale can be read in the middle of its change.
 */
#include "GameLayer/GeneralLayer/MenuItemButton.h"

#include "GameLayer/GeneralLayer/MenuItemTab.h"
#include "engine/ui/Menu.h"
#include "tests/support/PackedResources.h"
#include "tests/support/Stage.h"

using namespace eng;

namespace {

constexpr const char* kFrame = "btn_null.png";

class Buttons : public Stage {
 protected:
  Buttons() { SpriteFrameCache::shared()->addAtlas("commPacker.plist"); }

  MenuItemButton* add(MenuItemButton* button, float scale = 1) {
    button->setScale(scale);
    button->setPosition(100, 100);
    scene()->addChild(Menu::create(std::vector<MenuItem*>{button}));
    return button;
  }
  static const BitmapLabel* titleOf(const MenuItemButton* button) {
    // Null where there is no title or it is another kind of node.
    return dynamic_cast<BitmapLabel*>(button->getTitle());
  }

  const PackedResources resources_;
};

}  // namespace

TEST_F(Buttons, TheTitlesSizeChoosesItsFont) {
  // The size chooses between two fonts: 19.5 still gives the smaller, 20 the larger one. A tab's
  // title is enlarged by 1.2 as well.
  for (const auto& [size, font] : {std::pair{19.5f, "font_chn_20.fnt"}, {20.f, "font_chn_28.fnt"}}) {
    const MenuItemButton* button = MenuItemButton::itemFromFrameAndTitle(kFrame, "确定", size, nullptr);
    const MenuItemButton* tab =
        MenuItemTab::itemFromFrameAndTitle(kFrame, nullptr, nullptr, "确定", size, nullptr);
    EXPECT_EQ(titleOf(button)->getFont(), font);
    EXPECT_EQ(titleOf(tab)->getFont(), font);
    EXPECT_FLOAT_EQ(tab->getTitle()->getScale(), 1.2f);
    EXPECT_EQ(button->getTitle()->getPosition(), Rect({}, button->getContentSize()).middle());
  }
  const MenuItemButton* plain = MenuItemButton::itemFromFrame(kFrame, nullptr, nullptr, nullptr);
  EXPECT_EQ(plain->getTitle(), nullptr);
}

TEST_F(Buttons, TheTitlesColorFollowsTheState) {
  MenuItemButton* button =
      MenuItemButton::itemFromFrameAndTitle(kFrame, kFrame, kFrame, "确定", 12, nullptr, colors::red);
  EXPECT_EQ(button->getTitle()->getColor(), colors::red);
  // The colours are those of the normal, the pressed and the disabled state. They show with the
  // next change of state, so the title is still red right after the call.
  button->setTitleColor(colors::green, colors::blue, colors::gray);
  EXPECT_EQ(button->getTitle()->getColor(), colors::red);
  button->selected();
  EXPECT_EQ(button->getTitle()->getColor(), colors::blue);
  button->unselected();
  EXPECT_EQ(button->getTitle()->getColor(), colors::green);
  button->setEnabled(false);
  EXPECT_EQ(button->getTitle()->getColor(), colors::gray);
  // Without a title, changes of state and text must do no harm, and a text doesn't create one.
  button->setTitle(nullptr);
  button->setEnabled(true);
  button->setTitleString("nowhere");
  EXPECT_EQ(button->getTitle(), nullptr);
}

TEST_F(Buttons, ReturnToTheirOwnScale) {
  MenuItemButton* button = add(MenuItemButton::itemFromFrame(kFrame, nullptr, nullptr, nullptr), 0.8f);
  down({100, 100});
  up({100, 100});
  frame(1);
  EXPECT_FLOAT_EQ(button->getScale(), 0.8f) << "it doesn't grow unless told to";

  button->setEnableScaleAction(true);
  // Nothing was pressed before, so there is no growth to take back and the scale must stay.
  button->unselected();  // as a tab bar does with all its other tabs
  frame(1);
  EXPECT_FLOAT_EQ(button->getScale(), 0.8f);
  button->setScaleX(-0.8f);  // a mirrored arrow
  down({100, 100});
  // Pressed, the button grows by a tenth of its own scale, 0.8 * 1.1 = 0.88, and keeps the sign of
  // a mirrored one. Selecting it again while it grows must not add another tenth, which would lead
  // to 0.968.
  button->selected();
  frame(0.05f);
  button->selected();
  frame(0.05f);
  EXPECT_FLOAT_EQ(button->getScaleX(), -0.88f);
  EXPECT_FLOAT_EQ(button->getScaleY(), 0.88f);
  up({100, 100});
  frame(0.025f);
  // The finger returns 0.025 s after it was lifted. The growth must again be measured from 0.8 and
  // not from the scale of that moment.
  down({100, 100});
  frame(0.05f);
  EXPECT_FLOAT_EQ(button->getScaleY(), 0.88f);

  // Its window closes under the finger and is opened again.
  const Ref<Node> menu = button->getParent();
  // No frame runs from here on, so the button has to regain its scale without an animation. The
  // Ref keeps the menu alive while it has no parent.
  menu->removeFromParent();
  scene()->addChild(menu);
  EXPECT_FLOAT_EQ(button->getScaleX(), -0.8f);
  EXPECT_FLOAT_EQ(button->getScaleY(), 0.8f);
}

TEST_F(Buttons, FadeWithTheirTitle) {
  MenuItemButton* button = MenuItemButton::itemFromFrameAndTitle(kFrame, "确定", 12, nullptr);
  // Setting the button's opacity must reach both its picture and its title.
  button->setOpacity(0);
  EXPECT_EQ(button->getTitle()->getOpacity(), 0);
  EXPECT_EQ(button->getNormalImage()->getOpacity(), 0);
}
