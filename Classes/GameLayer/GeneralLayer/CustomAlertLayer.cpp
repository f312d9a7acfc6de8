#include "GameLayer/GeneralLayer/CustomAlertLayer.h"

#include "engine/scene/Director.h"
#include "engine/touch/TouchDispatcher.h"

using namespace eng;

void CustomAlertLayer::AlertShow(const std::string& message, int type) {
  Node* scene = Director::shared()->getRunningScene();
  if (!scene) return;
  if (!message_) {
    init(colors::black, 160);
    setTouchEnabled(true);
    TextStyle style;
    style.box = {200, 0};
    message_ = Label::create("", style);
    message_->setPosition(Vec2{getContentSize().width / 2, getContentSize().height / 2});
    addChild(message_);
  }
  message_->setString(message);
  if (getParent() != scene) scene->addChild(this, 30);
}

void CustomAlertLayer::registerWithTouchDispatcher() {
  TouchDispatcher::shared()->addTargeted(this, -138, true);
}

void CustomAlertLayer::onTouchEnded(Touch*, TouchEvent*) {
  removeFromParent();
}
