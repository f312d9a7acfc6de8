#include "GameLayer/GeneralLayer/CustomIndicator.h"

#include "engine/scene/Director.h"
#include "engine/touch/TouchDispatcher.h"

using namespace eng;

namespace {

class Overlay : public ColorLayer {
 public:
  bool init() override {
    setTouchEnabled(true);
    return ColorLayer::init(colors::black, 150);
  }
  void registerWithTouchDispatcher() override { TouchDispatcher::shared()->addTargeted(this, -256, true); }
  bool onTouchBegan(Touch*, TouchEvent*) override { return true; }
};

}  // namespace

void CustomIndicator::StartRunningWithoutText() {
  if (!overlay_) overlay_ = create<Overlay>();
  Node* scene = Director::shared()->getRunningScene();
  if (scene && overlay_->getParent() != scene) scene->addChild(overlay_, 99);
}

void CustomIndicator::StopRunning() {
  if (overlay_) overlay_->removeFromParent();
}
