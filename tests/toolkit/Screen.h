/*
 * Sets a stage with pictures and lets tests look at the running scene much as a player does, by
 * visible texts and button titles. The packed resources are members, so they are in place before
 * the constructor's body loads the atlases. Touches that nothing above takes end in the counting
 * layer, which tells swallowed ones from those let through.
 */
#pragma once

#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "engine/graphics/SpriteFrame.h"
#include "engine/scene/Layer.h"
#include "engine/text/BitmapLabel.h"
#include "engine/text/Label.h"
#include "tests/support/PackedResources.h"
#include "tests/support/Stage.h"
#include "tests/support/WritableFolder.h"

/// A scene with the game's pictures, over a layer that counts the touches that reach it.
class Screen : public Stage {
 protected:
  Screen() {
    for (const char* atlas : {"commPacker.plist", "loadingring.plist"})
      eng::SpriteFrameCache::shared()->addAtlas(atlas);
    scene()->addChild(below_);
  }

  /// The topmost visible node of this class that fits, or null.
  template <class T, class F>
  static T* find(F fits, eng::Node* in = eng::Director::shared()->getRunningScene()) {
    // A hidden node hides its children too, whatever their own state.
    if (!in->isVisible()) return nullptr;
    const eng::NodeList children = in->getChildren();
    // Later children come first, and children before their parent, since those lie on top.
    for (size_t i = children.size(); i-- > 0;)
      if (T* found = find<T>(fits, children[i])) return found;
    T* node = dynamic_cast<T*>(in);
    return node && fits(node) ? node : nullptr;
  }
  static bool shows(const std::string& text) {
    const auto fits = [&](auto* label) { return label->getString() == text; };
    return find<eng::Label>(fits) || find<eng::BitmapLabel>(fits);
  }
  static void press(const std::string& title) {
    const auto* button = find<MenuItemButton>([&](const MenuItemButton* it) {
      const auto* label = dynamic_cast<eng::BitmapLabel*>(it->getTitle());
      return label && label->getString() == title;
    });
    // A failure here leaves press() but not the test that called it.
    ASSERT_TRUE(button) << "There is no button " << title;
    tap(button->convertToWorldSpaceAR({}));
  }
  /// Touches that reached the layer below since the last call.
  int reachedBelow() { return std::exchange(below_->touches, 0); }

  const PackedResources resources_;
  const WritableFolder folder_;

 private:
  struct Below : eng::Layer {
    ENG_CREATE(Below)
    bool init() override {
      takeTouches(0);
      return Layer::init();
    }
    // The count is above 0 once it is raised, so this returns true and the layer claims the touch.
    bool onTouchBegan(eng::Touch*, eng::TouchEvent*) override { return ++touches; }
    int touches = 0;
  };

  const eng::Ref<Below> below_ = Below::create();
};
