#include "GameLayer/GeneralLayer/SelectedButton.h"

#include "engine/touch/TouchDispatcher.h"

using namespace eng;

SelectedButton* SelectedButton::buttonWithTitle(Size size, const std::string& title, float fontSize,
                                                Callback<Node*> handler, Color color,
                                                const std::string& fontName) {
  return eng::create<SelectedButton>(size, title, fontSize, std::move(handler), color, fontName);
}

bool SelectedButton::init(Size size, const std::string& title, float fontSize, Callback<Node*> handler,
                          Color color, const std::string& fontName) {
  if (!Layer::init()) return false;
  setTouchEnabled(true);
  setAnchorCountsForPosition(true);
  setContentSize(size);
  handler_ = std::move(handler);

  background_ = ColorLayer::create(colors::black, uint8_t(0), size);
  addChild(background_);
  Sprite* circle = Sprite::createWithFrameName("circle_null.png");
  const float width = circle->getContentSize().width;
  circle->setPosition(width / 2, size.height / 2);
  addChild(circle);
  check_ = Sprite::createWithFrameName("circle_selected.png");
  check_->setPosition(circle->getPosition());
  check_->setVisible(false);
  addChild(check_);
  title_ = LabelTTFAutoResize::create(title, Size{size.width, 0}, Align::Left, fontName, fontSize);
  title_->setColor(color);
  title_->setAnchorPoint(0, 0.5f);
  title_->setPosition(width * 1.2f, size.height / 2);
  addChild(title_);
  return true;
}

void SelectedButton::activate() {
  if (!handler_.target()) return;
  check_->setVisible(!getIsSelected());
  handler_(this);
}

void SelectedButton::setBackgroundColor(Color color, uint8_t opacity) {
  background_->setColor(color);
  background_->setOpacity(opacity);
}

void SelectedButton::registerWithTouchDispatcher() {
  TouchDispatcher::shared()->addTargeted(this, priority_, true);
}

bool SelectedButton::onTouchBegan(Touch* touch, TouchEvent*) {
  if (getIsSelected() || !isTouchableAt(touch->getLocation())) return false;
  activate();
  return true;
}
