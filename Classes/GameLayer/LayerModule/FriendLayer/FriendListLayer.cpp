#include "GameLayer/LayerModule/FriendLayer/FriendListLayer.h"

#include "GameLayer/GeneralLayer/DecoratedBox.h"
#include "GameLayer/LayerModule/FriendLayer/PlayerListLayer.h"
#include "engine/action/Action.h"

using namespace eng;

static constexpr float kHeight = 110, kHidden = -130;

bool FriendListLayer::init(Callback<int> choose) {
  if (!Layer::init()) return false;
  takeTouches(kDefaultPriority, false);
  auto* back = DecoratedBox::newDecoratedBoxWithFile("old_clarityFrameBig.png", 486, 120);
  back->setPosition(240, 55);
  addChild(back);
  auto* grid = PlayerListLayer::create(
      PlayerListLayer::Friends,
      PagedLayer::Grid{.view = {50, 0, 380, kHeight}, .columns = 4, .first = {47, 60}, .step = {95, 0}});
  grid->addPageButtons({28, 55}, {452, 55});
  grid->onChoose(std::move(choose));
  addChild(grid);
  setPosition(0, kHidden);
  return true;
}

void FriendListLayer::appear() {
  if (!std::exchange(isShown_, true)) slide(0);
}

void FriendListLayer::disappear() {
  if (std::exchange(isShown_, false)) slide(kHidden);
}

void FriendListLayer::slide(float y) {
  stopAllActions();
  runAction(moveTo(0.3f, {0, y}));
}

bool FriendListLayer::onTouchBegan(Touch* touch, TouchEvent*) {
  return isShown_ && convertToNodeSpace(touch->getLocation()).y > kHeight;
}
