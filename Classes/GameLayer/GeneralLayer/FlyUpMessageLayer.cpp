#include "GameLayer/GeneralLayer/FlyUpMessageLayer.h"

#include <algorithm>

#include "engine/action/Action.h"
#include "engine/scene/Director.h"

using namespace eng;

static constexpr int kMessageZOrder = 20;
static constexpr float kRiseSeconds = 0.6f, kRise = 40;
static constexpr Size kPlateSize{100, 40};

FlyUpMessageLayer* FlyUpMessageLayer::GetsharedInstance() {
  static Weak<FlyUpMessageLayer> current;
  if (current) current->removeFromParent();
  current = create();
  if (Node* scene = Director::shared()->getRunningScene()) scene->addChild(current, kMessageZOrder);
  return current;
}

bool FlyUpMessageLayer::init() {
  if (!Layer::init()) return false;
  const Size window = getContentSize();
  setContentSize(kPlateSize);
  setAnchorCountsForPosition(true);
  setPosition(window.width / 2, window.height / 2);
  setVisible(false);

  const Vec2 middle{kPlateSize.width / 2, kPlateSize.height / 2};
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
  plate_->setPreferredSize({label_->getContentSize().width + 20, kPlateSize.height});
  setScale(std::min(1.f, Director::shared()->getWinSize().width / plate_->getPreferredSize().width));
  setVisible(true);
  stopAllActions();
  runAction(sequence(together(moveBy(kRiseSeconds, {0, kRise}), fadeOut(kRiseSeconds)), removeSelf()));
}
