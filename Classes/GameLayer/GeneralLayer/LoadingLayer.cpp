#include "GameLayer/GeneralLayer/LoadingLayer.h"

#include "engine/scene/ColorLayer.h"
#include "engine/scene/Director.h"
#include "engine/touch/TouchDispatcher.h"

using namespace eng;

LoadingLayer* LoadingLayer::current() {
  const Node* scene = Director::shared()->getRunningScene();
  return scene ? scene->getChildByTag<LoadingLayer>(kTag) : nullptr;
}

bool LoadingLayer::init() {
  if (!Layer::init()) return false;
  addChild(ColorLayer::create(colors::black, 180));
  label_ = BitmapLabel::create("", "font_chn_20.fnt");
  label_->setPosition(getContentSize().width / 2, 100);
  addChild(label_);
  setTouchEnabled(true);
  return true;
}

void LoadingLayer::registerWithTouchDispatcher() {
  TouchDispatcher::shared()->addTargeted(this, -130, true);
}

void LoadingLayer::setMessage(const std::string& text) {
  message_ = text;
  refresh();
}

void LoadingLayer::setProgress(int percent) {
  percent_ = percent;
  refresh();
}

void LoadingLayer::refresh() {
  label_->setString(percent_ ? message_ + " " + std::to_string(percent_) + "%" : message_);
}
