#include "engine/scene/Director.h"

#include <cstdio>

#include "engine/action/ActionManager.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/graphics/Renderer.h"
#include "engine/text/Label.h"
#include "engine/touch/TouchDispatcher.h"

namespace eng {

struct Director::State {
  Ref<Node> running, next;
  int frameWidth = 960, frameHeight = 640;
  Size winSize{480, 320};
  float contentScale = 2, interval = 1 / 60.f;
  bool ended = false;
  Ref<Label> statistics;
  float countedTime = 0;
  int countedFrames = 0;

  void changeScene() {
    if (!next) return;
    TouchDispatcher::shared()->cancelAll();
    const Ref<Node> old = std::exchange(running, std::exchange(next, nullptr));
    if (old) old->exit();  // no clean-up: what somebody keeps for the next scene goes on there
    running->enter();
    running->onEnterTransitionDidFinish();
  }

  void countFrame(float seconds) {
    if (!statistics) return;
    countedTime += seconds;
    ++countedFrames;
    if (countedTime < 0.5f) return;
    char text[100];
    std::snprintf(text, sizeof(text), "%.1f frames a second, %d draw calls", countedFrames / countedTime,
                  Renderer::shared()->getDrawCalls());
    statistics->setString(text);
    countedTime = 0;
    countedFrames = 0;
  }
};

Director::Director() : state_(new State()) {}

Director::~Director() {
  delete state_;
}

Director* Director::shared() {
  static auto* it = new Director();
  return it;
}

Size Director::getWinSize() const {
  return state_->winSize;
}

float Director::getContentScaleFactor() const {
  return state_->contentScale;
}

void Director::setContentScaleFactor(float factor) {
  state_->contentScale = factor;
}

float Director::getPixelsPerPoint() const {
  return state_->frameWidth / state_->winSize.width;
}

void Director::setFrameSize(int width, int height) {
  if (!ENG_CHECK(width > 0 && height > 0, "a window without a size")) return;
  state_->frameWidth = width;
  state_->frameHeight = height;
  const float ratio = float(width) / float(height);
  state_->winSize = ratio < 1.5f ? Size{480, 480 / ratio} : Size{320 * ratio, 320};
}

void Director::replaceScene(Node* scene) {
  if (!ENG_CHECK(scene, "no scene to show")) return;
  state_->next = scene == state_->running ? nullptr : scene;
}

Node* Director::getRunningScene() const {
  return state_->next ? state_->next : state_->running;
}

void Director::end() {
  state_->ended = true;
}

bool Director::hasEnded() const {
  return state_->ended;
}

void Director::reset() {
  TouchDispatcher::shared()->cancelAll();
  state_->next = nullptr;
  state_->statistics = nullptr;
  if (const Ref<Node> old = std::exchange(state_->running, nullptr)) old->exit();
  state_->ended = false;
}

void Director::setFrameInterval(float seconds) {
  state_->interval = seconds;
}

float Director::getFrameInterval() const {
  return state_->interval;
}

void Director::setStatisticsShown(bool shown) {
  state_->statistics = shown ? Label::create("", 12) : nullptr;
  if (shown) state_->statistics->setAnchorPoint(0, 0);
}

bool Director::frame(float seconds, bool draw, const std::function<void()>& input) {
  ActionManager::shared()->beginFrame();
  Scheduler::shared()->beginFrame();
  state_->changeScene();
  runMainThreadQueue();
  if (input) input();
  ActionManager::shared()->tick(seconds);
  Scheduler::shared()->tick(seconds);
  state_->countFrame(seconds);
  const bool drawn = draw && drawScene();
  drainReleasePool();
  return drawn;
}

bool Director::drawScene() {
  Renderer& renderer = *Renderer::shared();
  renderer.begin(state_->frameWidth, state_->frameHeight, state_->winSize);
  if (state_->running) state_->running->visit(renderer, {}, 1);
  if (state_->statistics) state_->statistics->visit(renderer, {}, 1);
  return renderer.end();
}

}  // namespace eng
