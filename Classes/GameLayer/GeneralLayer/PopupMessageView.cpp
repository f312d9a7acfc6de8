#include "GameLayer/GeneralLayer/PopupMessageView.h"

#include "GameFunction.h"
#include "engine/action/Action.h"
#include "engine/scene/Director.h"

using namespace eng;

static constexpr float kWrapWidth = 200, kRaise = 30, kLeftMargin = 10;

PopupMessageView* PopupMessageView::GetsharedInstance() {
  static Weak<PopupMessageView> current;
  if (!current) current = create();
  return current;
}

bool PopupMessageView::init() {
  if (!Layer::init()) return false;
  takeTouches();
  setAnchorPoint(0, 1);
  setAnchorCountsForPosition(true);
  plate_ = NineSlice::createWithFile("tips.png");
  addChild(plate_);
  label_ = LabelTTFAutoResize::create("", {}, Align::Left, "HYb1gj", 12);
  label_->setColor(colors::black);
  label_->setAnchorPoint(0, 0);
  addChild(label_);
  setVisible(false);
  return true;
}

void PopupMessageView::setMessage(const std::string& text) {
  const size_t lines = SplitString(text, '\n').size();
  const float factor = lines == 1 ? 2.5f : lines == 2 ? 1.5f : 1.4f;
  setText(text, lines > 2, factor, factor);
}

void PopupMessageView::setLongMessage(const std::string& text) {
  setText(text, true, 2.5f, 1.5f);
}

void PopupMessageView::setText(const std::string& text, bool mayWrap, float factor, float factorWrapped) {
  label_->setBox({});
  label_->setString(text);
  const bool wraps = mayWrap && label_->getBoundingBox().width > kWrapWidth;
  if (wraps) label_->setBox({kWrapWidth / label_->getScale(), 0});
  const Size size = label_->getBoundingBox().size();
  setContentSize(size);
  plate_->setPreferredSize({size.width + 15, size.height * (wraps ? factorWrapped : factor)});
  plate_->setPosition(size.width / 2, size.height / 2);
}

void PopupMessageView::showOn(Node* layer, int zOrder) {
  if (layer && layer != getParent()) layer->addChild(this, zOrder);
  showAlertView();
}

void PopupMessageView::showAlertView() {
  place();
  setVisible(true);
  stopAllActions();
  runAction(sequence(delay(seconds_), call(this, &PopupMessageView::dismissAlertView)));
}

void PopupMessageView::dismissAlertView() {
  setVisible(false);
}

void PopupMessageView::onEnter() {
  Layer::onEnter();
  place();
}

void PopupMessageView::place() {
  const Node* parent = getParent();
  if (!parent) return;
  const Size window = Director::shared()->getWinSize(), text = getContentSize();
  const Size plate = plate_->getContentSize();
  Vec2 corner = parent->convertToWorldSpace(location_ + Vec2{0, kRaise});
  corner.x = std::max(kLeftMargin, std::min(corner.x, window.width - (text.width + plate.width) / 2));
  corner.y = std::min(corner.y, window.height - (plate.height - text.height) / 2);
  setPosition(parent->convertToNodeSpace(corner));
}

bool PopupMessageView::onTouchBegan(Touch* touch, TouchEvent*) {
  if (!isTouchableAt(touch->getLocation())) return false;
  dismissAlertView();
  return true;
}
