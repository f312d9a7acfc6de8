#include "GameLayer/GeneralLayer/LoadingLayer.h"

#include <algorithm>

#include "GameLayer/GeneralLayer/IndicatorManager.h"
#include "engine/scene/Director.h"

using namespace eng;

static constexpr float kMargin = 70, kBarBottom = 83, kBarHeight = 23;

LoadingLayer* LoadingLayer::current() {
  const Node* scene = Director::shared()->getRunningScene();
  return scene ? scene->getChildByTag<LoadingLayer>(kTag) : nullptr;
}

bool LoadingLayer::init() {
  if (!Layer::init()) return false;
  IndicatorManager* overlay = IndicatorManager::create();
  overlay->ShowBackGround();
  addChild(overlay);

  const auto addBar = [this](const char* file, int tag) {
    NineSlice* bar = NineSlice::createWithFile(file);
    bar->setAnchorPoint(0, 0);
    bar->setPosition(kMargin, kBarBottom);
    addChild(bar, 0, tag);
    return bar;
  };
  addBar("progress_bar_bg.png", kNoTag)->setPreferredSize({getContentSize().width - 2 * kMargin, kBarHeight});
  bar_ = addBar("progress_bar_green.png", 5);
  setProgress(0);

  label_ = BitmapLabel::create("", "font_chn_20.fnt");
  label_->setPosition(getContentSize().width / 2, kBarBottom + kBarHeight / 2);
  addChild(label_, 0, 6);
  takeTouches();
  return true;
}

void LoadingLayer::setProgress(int percent) {
  const float part = float(std::clamp(percent, 0, 100)) / 100;
  bar_->setVisible(part > 0);
  bar_->setPreferredSize({(getContentSize().width - 2 * kMargin) * part, kBarHeight});
}
