#include "GameLayer/GeneralLayer/IndicatorManager.h"

#include <algorithm>

#include "GameFunction.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "engine/action/Action.h"
#include "engine/base/Dictionary.h"
#include "engine/scene/ColorLayer.h"
#include "engine/ui/Menu.h"

using namespace eng;

bool IndicatorManager::init() {
  if (!Layer::init()) return false;
  const Vec2 middle{getContentSize().width / 2, getContentSize().height / 2};
  addChild(ColorLayer::create(colors::black, 150));

  addFrame("loading_bottom.png", middle.x, middle.y - 30)->setScale(0.7f);

  Sprite* ring = createMovingSprite("loading_ring", 1, 10, 0.1f);
  ring->setPosition(middle);
  ring->setScale(0.7f);
  addChild(ring);

  Sprite* light = addFrame("loading_light.png", middle.x - 20, middle.y + 25);
  light->setScaleX(0.6f);
  light->runAction(repeatForever(sequence(fadeOut(0.1f), fadeIn(0.1f))));
  Sprite* otherLight = addFrame("loading_light.png", middle.x + 20, middle.y - 15);
  otherLight->setScaleX(0.6f);
  otherLight->runAction(repeatForever(sequence(fadeIn(0.1f), fadeOut(0.1f))));
  return true;
}

Sprite* IndicatorManager::addFrame(const char* frame, float x, float y) {
  Sprite* sprite = Sprite::createWithFrameName(frame);
  sprite->setPosition(x, y);
  addChild(sprite);
  return sprite;
}

LabelTTFAutoResize* IndicatorManager::addLabel(Size box, float y) {
  auto* label = LabelTTFAutoResize::create("", box, Align::Center, "HYb1gj", 13);
  label->setPosition(getContentSize().width / 2, y);
  addChild(label);
  return label;
}

void IndicatorManager::SetLabelText(const std::string& text) {
  if (!status_) status_ = addLabel({200, 20}, getContentSize().height / 2 - 62);
  status_->setString(text);
}

void IndicatorManager::ShowGameTip() {
  if (tip_) return;
  tip_ = addLabel({300, 60}, getContentSize().height / 2 - 130);
  tip_->setString(getRandomGameTip());
}

void IndicatorManager::ShowBackGround() {
  ShowGameTip();
  if (background_) return;
  background_ = createLoginBackground();
  addChild(background_, -1);
  Sprite* title = createGameTitle();
  title->setPosition(getContentSize().width / 2, getContentSize().height - 40);
  addChild(title);
}

std::string IndicatorManager::getRandomGameTip() {
  const Dictionary* days = Dictionary::load("LocalPlists/DayTips.plist");
  const Array* tips = days ? days->array("0") : nullptr;
  if (!tips || !tips->count()) return "";
  InitSrand();
  return tips->text(GetRandNum(0, int(tips->count())));
}

void IndicatorManager::allowTime(float seconds) {
  timeLeft_ = std::max(timeLeft_, seconds);
  scheduleUpdate();
}

void IndicatorManager::endWith(Node* node) {
  owner_ = node;
  hasOwner_ = node;
}

void IndicatorManager::update(float seconds) {
  if (hasOwner_ && (!owner_ || !owner_->isRunning())) return removeFromParent();
  timeLeft_ -= seconds;
  if (timeLeft_ < 0) TimeOutStopRun();
}

void IndicatorManager::TimeOutStopRun() {
  removeFromParent();
  // The request may still be on its way: who asked again would pay twice. What became of it shows once the
  // game has connected anew.
  NetCenter::sharedNetCenter()->close();
}

void IndicatorManager::addCloseBtn() {
  MenuItemButton* button = MenuItemButton::itemFromFrame("close.png", "close2.png", nullptr,
                                                         call(this, &IndicatorManager::closeBtnPress));
  button->setAnchorPoint(0, 1);
  button->setPosition(0, getContentSize().height);
  Menu* menu = Menu::create(std::vector<MenuItem*>{button});
  menu->setTouchPriority(kPriority - 1);
  addChild(menu, 2);
}

void IndicatorManager::closeBtnPress() {
  playWAV("Sound/btn_click.wav");
  removeFromParent();
}
