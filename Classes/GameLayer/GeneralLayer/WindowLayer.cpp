#include "GameLayer/GeneralLayer/WindowLayer.h"

#include <utility>

#include "GameFunction.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "engine/scene/Director.h"
#include "engine/touch/TouchDispatcher.h"

using namespace eng;

bool WindowLayer::init() {
  if (!Layer::init()) return false;
  takeTouches();
  return true;
}

bool WindowLayer::init(const std::string& title, Size size) {
  if (!WindowLayer::init()) return false;
  setContentSize(size);
  placeInMiddle();
  frame_ = WindowFrame::create(size, title);
  addChild(frame_);

  MenuItemButton* close = MenuItemButton::itemFromFrame("close.png", "close2.png", "close.png",
                                                        call(this, &WindowLayer::pressClose));
  close->setEnableScaleAction(true);
  close->setPosition(size.width - 23, size.height - 17);
  close->setName("close");
  menu_ = Menu::create(std::vector<MenuItem*>{close});
  addChild(menu_, 4);
  return true;
}

void WindowLayer::onEnter() {
  Layer::onEnter();
  TouchDispatcher::shared()->cover(this);
  TouchDispatcher::shared()->rest();
}

void WindowLayer::onExit() {
  // What lies below may have been touched on purpose while the window shrank.
  if (!std::exchange(isClosing_, false)) TouchDispatcher::shared()->rest();
  Layer::onExit();
}

void WindowLayer::onNodeLoaded(Node*, SceneReader*) {
  for (Node* child : getChildren()) {
    auto* button = dynamic_cast<ControlButton*>(child);
    if (!button || button->getName() != "close") continue;
    RepairCloseButton(button);
    button->onClick(call(this, &WindowLayer::pressClose));
  }
}

void WindowLayer::placeInMiddle() {
  const Size scene = Director::shared()->getWinSize(), size = getContentSize();
  setPosition((scene.width - size.width) / 2, (scene.height - size.height) / 2);
}

void WindowLayer::open(int zOrder, int tag) {
  placeInMiddle();
  SetPopAnimation(this, 0.3f, true);
  Director::shared()->getRunningScene()->addChild(this, zOrder, tag);
}

void WindowLayer::close() {
  TouchDispatcher::shared()->dismiss(this);  // its buttons do nothing more, those below do at once
  TouchDispatcher::shared()->rest();
  isClosing_ = true;
  SetExitAcimationAndRemoveNode(this);
}

void WindowLayer::pressClose() {
  playWAV("Sound/btn_click.wav");
  close();
}
