#include "GameLayer/GeneralLayer/Slider.h"

#include "GameLayer/GeneralLayer/UIHelper.h"
#include "engine/touch/TouchDispatcher.h"

using namespace eng;

Slider* Slider::createFromFrame(const std::string& thumbFrame, const std::string& fillFile,
                                const Rect& capInsets, Callback<Node*> handler, Size size) {
  return createFromSprite(Sprite::createWithFrameName(thumbFrame),
                          NineSlice::createWithFile(fillFile, capInsets), std::move(handler), size);
}

bool Slider::init(Node* thumb, Node* fill, Callback<Node*> handler, Size size) {
  if (!thumb || !Layer::init()) return false;
  takeTouches();
  handler_ = std::move(handler);
  setAnchorCountsForPosition(true);
  setContentSize(size);
  setButton(thumb);
  setBackground(fill);
  setValue(0);
  return true;
}

void Slider::setButton(Node* thumb) {
  removeChild(thumb_);
  thumb_ = thumb;
  if (!thumb) return;
  thumb->setAnchorPoint(0.5f, 0.5f);
  addChild(thumb, 1);
}

void Slider::setBackground(Node* fill) {
  removeChild(fill_);
  fill_ = fill;
  if (!fill) return;
  fill->setAnchorPoint(0, 0.5f);
  addChild(fill, 0);
}

void Slider::setValue(double value) {
  value_ = value > maximum_ ? maximum_ : value < minimum_ ? minimum_ : value;
  const Size size = getContentSize();
  const float x = GetFraction(value_, maximum_) * size.width;
  if (thumb_) thumb_->setPosition(x, size.height / 2);
  if (!fill_) return;
  fill_->setPosition(0, size.height / 2);
  fill_->setContentSize({x, size.height});
}

bool Slider::onTouchBegan(Touch* touch, TouchEvent*) {
  return thumb_ && thumb_->isTouchableAt(touch->getLocation());
}

void Slider::onTouchMoved(Touch* touch, TouchEvent*) {
  TouchDispatcher::shared()->steal(touch, this);  // a list around it stays where it is
  const float width = getContentSize().width;
  const float x = std::clamp(convertToNodeSpace(touch->getLocation()).x, 0.f, width);
  setValue(GetFraction(x, width) * maximum_);
  handler_(this);
}
