#pragma once

#include "engine/action/Action.h"
#include "engine/base/NotificationCenter.h"
#include "engine/scene/ColorLayer.h"
#include "engine/scene/Director.h"
#include "engine/touch/TouchDispatcher.h"

/// A window that uses all that could keep it: touches, timers, observers, actions, children with handlers.
class BusyWindow : public eng::ColorLayer {
 public:
  ENG_CREATE(BusyWindow)
  bool init() override {
    if (!ColorLayer::init(eng::colors::black, 100)) return false;
    for (int i = 0; i < 20; ++i) {
      BusyWindow* row = eng::create<BusyWindow>(i);
      addChild(row, i % 3, i);
    }
    takeTouches(-128);
    return true;
  }
  bool init(int row) {
    takeTouches(-128);
    setPosition(0, 10.f * float(row));
    return ColorLayer::init(eng::colors::white, 255, {100, 10});
  }
  void onEnter() override {
    ColorLayer::onEnter();
    scheduleUpdate();
    schedule(eng::call(this, &BusyWindow::refresh), 0.5f);
    eng::NotificationCenter::shared()->observe("BUSY_WINDOW_REFRESH", eng::call(this, &BusyWindow::refresh));
    runAction(eng::easeBackOut(eng::scaleTo(0.3f, 1)));
    runAction(eng::repeatForever(eng::sequence(eng::delay(0.1f), eng::call(this, &BusyWindow::refresh))));
  }
  void onTouchEnded(eng::Touch*, eng::TouchEvent*) override {
    if (getTag() == kNoTag) removeFromParent();
  }
  void refresh() {}

  /// Opens one, lets it live for two frames, and closes it with a tap of its own.
  static void openAndClose() {
    auto* scene = eng::Director::shared()->getRunningScene();
    auto* window = create();
    scene->addChild(window);
    eng::Director::shared()->frame(0.2f, false);
    for (eng::Node* row : window->getChildren()) row->removeFromParent();
    eng::Director::shared()->frame(0.2f, false);
    eng::TouchDispatcher::shared()->touchDown(0, {1, 1});
    eng::TouchDispatcher::shared()->touchUp(0, {1, 1});
    eng::Director::shared()->frame(0, false);
  }
};
