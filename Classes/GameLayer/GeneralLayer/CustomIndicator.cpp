#include "GameLayer/GeneralLayer/CustomIndicator.h"

#include <limits>

#include "engine/scene/Director.h"

using namespace eng;

static constexpr int kOverlayZOrder = 99, kOverlayTag = 24124;
static constexpr float kOverlaySeconds = 30;

bool CustomIndicator::start(Node* owner) {
  Node* scene = Director::shared()->getRunningScene();
  const bool starts = !overlay_ || overlay_->getParent() != scene;
  if (starts) {
    StopRunning();
    overlay_ = IndicatorManager::create();
    overlay_->takeTouches(IndicatorManager::kPriority);
    if (scene) scene->addChild(overlay_, kOverlayZOrder, kOverlayTag);
  }
  overlay_->allowTime(kOverlaySeconds);
  if (starts || !owner || overlay_->endsWithNode()) overlay_->endWith(owner);
  return starts;
}

void CustomIndicator::StartRunningWithText(const std::string& text, bool showTip) {
  if (!start()) return;
  overlay_->SetLabelText(text);
  if (showTip) overlay_->ShowGameTip();
}

void CustomIndicator::StartRunningWithTextAndBackGround(const std::string& text) {
  StartRunningWithText(text, true);
  overlay_->ShowBackGround();
}

void CustomIndicator::StartRunningWithoutTextAndBackGround() {
  start();
  overlay_->ShowBackGround();
}

void CustomIndicator::StartRunningForHost() {
  start();
  overlay_->allowTime(std::numeric_limits<float>::infinity());
}

void CustomIndicator::SetLabelText(const std::string& text) {
  if (overlay_ && overlay_->getParent()) overlay_->SetLabelText(text);
}

void CustomIndicator::StopRunning() {
  if (overlay_) overlay_->removeFromParent();
}
