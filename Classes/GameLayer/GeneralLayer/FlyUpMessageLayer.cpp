#include "GameLayer/GeneralLayer/FlyUpMessageLayer.h"

#include <algorithm>

#include "engine/action/Action.h"
#include "engine/scene/Director.h"

using namespace eng;

static constexpr int kZOrder = 20;
static constexpr float kSeconds = 0.6f, kRise = 40;
static constexpr Size kSize{100, 40};

FlyUpMessageLayer* FlyUpMessageLayer::GetsharedInstance() {
  static Weak<FlyUpMessageLayer> current;
  if (current) current->removeFromParent();
  current = create();
  if (Node* scene = Director::shared()->getRunningScene()) scene->addChild(current, kZOrder);
  return current;
}

bool FlyUpMessageLayer::init() {
  if (!Layer::init()) return false;
  const Size window = getContentSize();
  setContentSize(kSize);
  setAnchorCountsForPosition(true);
  setPosition(window.width / 2, window.height / 2);
  setVisible(false);

  const Vec2 middle{kSize.width / 2, kSize.height / 2};
  plate_ = NineSlice::createWithFile("tips.png");
  plate_->setPosition(middle);
  addChild(plate_);
  label_ = Label::create("", 15);
  label_->setColor(colors::black);
  label_->setPosition(middle);
  addChild(label_);
  return true;
}

void FlyUpMessageLayer::setMessage(const std::string& text) {
  label_->setString(text);
  plate_->setPreferredSize({label_->getContentSize().width + 20, kSize.height});
  setScale(std::min(1.f, Director::shared()->getWinSize().width / plate_->getPreferredSize().width));
  setVisible(true);
  stopAllActions();
  runAction(sequence(together(moveBy(kSeconds, {0, kRise}), fadeOut(kSeconds)), removeSelf()));
}
