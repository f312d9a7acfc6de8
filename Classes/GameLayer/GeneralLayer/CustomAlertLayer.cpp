#include "GameLayer/GeneralLayer/CustomAlertLayer.h"

#include <algorithm>
#include <cmath>

#include "GameFunction.h"
#include "GameLayer/GeneralLayer/LabelTTFAutoResize.h"
#include "GameLayer/GeneralLayer/WindowFrame.h"
#include "LocalizedString.h"
#include "engine/action/Action.h"
#include "engine/scene/Director.h"
#include "engine/touch/TouchDispatcher.h"

using namespace eng;

static constexpr int kAlertZOrder = 30, kAlertTag = 23192;
static constexpr int kAlertPriority = -138, kButtonPriority = -139;
static constexpr Size kBoxSize{314, 167};
static constexpr float kMiddle = kBoxSize.width / 2;

CustomAlertLayer* CustomAlertLayer::GetsharedInstance() {
  static Weak<CustomAlertLayer> current;
  // A closed one may still be busy with its last answer.
  if (!current || current->getParent() != Director::shared()->getRunningScene()) current = create();
  return current;
}

bool CustomAlertLayer::init() {
  if (!Layer::init()) return false;
  takeTouches(kAlertPriority);
  box_ = Node::create();
  box_->setContentSize(kBoxSize);
  box_->setAnchorPoint(0.5f, 0.5f);
  box_->setPosition(getContentSize().width / 2, getContentSize().height / 2);
  addChild(box_);
  return true;
}

void CustomAlertLayer::AlertShow(const std::string& text, Alert_Type type) {
  Node* scene = Director::shared()->getRunningScene();
  if (!scene) return;
  if (getParent() != scene) {
    unanswered_ = 0;
    removeFromParent();
    scene->addChild(this, kAlertZOrder, kAlertTag);
  }
  ok_ = cancel_ = {};
  type_ = type;
  fillBox(text);
  if (++unanswered_ == 1) showAlertView();
}

void CustomAlertLayer::AlertShow(const std::string& text, Alert_Type type, AlertHandler ok,
                                 AlertHandler cancel) {
  AlertShow(text, type);
  ok_ = std::move(ok);
  cancel_ = std::move(cancel);
  showAlertView();
}

void CustomAlertLayer::fillBox(const std::string& text) {
  box_->removeAllChildren();

  WindowFrame* frame = WindowFrame::create(Size{280, 185}, LocalizedString("提示", "提示"));
  frame->setPosition(17, -9);
  box_->addChild(frame);

  auto* message = LabelTTFAutoResize::create(text, Size{200, 0}, Align::Center, "HYb1gj", 12);
  message->setColor(colors::black);
  message->setAnchorPoint(0, 0);
  // A long text grows over the whole panel down to the buttons, then it shrinks.
  constexpr float kBottom = 48, kTop = 132;
  float height = message->getBoundingBox().height;
  if (height > kTop - kBottom) {
    message->setScale(message->getScale() * (kTop - kBottom) / height);
    height = kTop - kBottom;
  }
  const float y = (kBoxSize.height + 40) / 2 + 16 - height / 2;
  message->setPosition(kMiddle + 3 - message->getBoundingBox().width / 2,
                       std::clamp(std::trunc(y), kBottom, kTop - height));
  box_->addChild(message);

  Menu* menu = Menu::create();
  menu->setTouchPriority(kButtonPriority);
  const bool asks = type_ == kAlertAsks;
  okButton_ = addButton(menu, LocalizedString("确认", "确认"), asks ? kMiddle - 50 : kMiddle,
                        call(this, &CustomAlertLayer::BtnOKAction));
  cancelButton_ = asks ? addButton(menu, LocalizedString("取消", "取消"), kMiddle + 50,
                                   call(this, &CustomAlertLayer::BtnCancelAction))
                       : nullptr;
  box_->addChild(menu);
}

MenuItemButton* CustomAlertLayer::addButton(Menu* menu, const char* title, float x, MenuHandler handler) {
  MenuItemButton* button = MenuItemButton::itemFromFrameAndTitle(
      "btn_small_null.png", "btn_small_null.png", "btn_small_null_gray.png", title, 14, std::move(handler));
  button->setEnableScaleAction(true);
  button->setPosition(x, 32);
  menu->addChild(button);
  return button;
}

void CustomAlertLayer::SetStrInYesNO(const char* ok, const char* cancel) {
  if (ok && okButton_) okButton_->setTitleString(ok);
  if (cancel && cancelButton_) cancelButton_->setTitleString(cancel);
}

void CustomAlertLayer::showAlertView() {
  box_->stopAllActions();
  box_->setScale(0.1f);
  box_->runAction(sequence(scaleTo(0.2f, 1.1f), scaleTo(0.1f, 1)));
  TouchDispatcher::shared()->rest();
}

void CustomAlertLayer::dismissAlertView() {
  if (unanswered_ == 0 || --unanswered_ > 0) return;
  TouchDispatcher::shared()->rest();
  box_->stopAllActions();
  box_->runAction(sequence(scaleTo(0.2f, 0.1f), call(this, &CustomAlertLayer::closeButtonCallBack)));
}

void CustomAlertLayer::BtnOKAction() {
  playWAV("Sound/btn_click.wav");
  answer(ok_);
}

void CustomAlertLayer::BtnCancelAction() {
  playWAV("Sound/btn_click.wav");
  answer(cancel_);
}

void CustomAlertLayer::answer(AlertHandler handler) {
  if (unanswered_ == 0) return;
  if (ok_ || cancel_) unanswered_ = 1;
  ok_ = cancel_ = {};
  // An alert that the handler shows counts as one more, so that the box stays for it.
  handler(this);
  dismissAlertView();
}

bool CustomAlertLayer::onTouchBegan(Touch* touch, TouchEvent*) {
  const Rect box(box_->getPosition() - Vec2{kMiddle, kBoxSize.height / 2}, kBoxSize);
  if (type_ != kAlertTells && !box.contains(convertToNodeSpace(touch->getLocation()))) answer({});
  return true;
}
