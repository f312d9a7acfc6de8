#include "GameLayer/LayerModule/MainCityLayer/LevelUpPanel.h"

#include "FormatText.h"
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameClass/LoginModule/LoginControl.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "LocalizedString.h"
#include "MarketAPI.h"
#include "engine/action/Action.h"
#include "engine/scene/ColorLayer.h"
#include "engine/scene/Director.h"
#include "engine/touch/TouchDispatcher.h"

using namespace eng;

static constexpr int kPanelZOrder = 29;  // over all windows, under alerts
static constexpr float kFadeSeconds = 0.5f, kShownSeconds = 5.5f;

void LevelUpPanel::show(int level) {
  playWAV("Sound/level_up.wav");
  Node* scene = Director::shared()->getRunningScene();
  scene->removeChildByTag(kTag);
  LevelUpPanel* panel = create(level);
  scene->addChild(panel, kPanelZOrder, kTag);
  TouchDispatcher::shared()->cover(panel);
}

bool LevelUpPanel::init(int level) {
  if (!Layer::init()) return false;
  takeTouches();
  const Size size = getContentSize();
  const auto at = [&](float height) { return Vec2{size.width / 2, size.height * height}; };

  addChild(ColorLayer::create(colors::black, 180, size));
  parts::sprite(this, "beam_bg.png", at(0.6f))->runAction(repeatForever(rotateBy(5, 360)));
  parts::sprite(this, "congratulation_bg.png", at(0.565f));
  const auto title = [&](const std::string& text, float height) {
    return parts::title(this, text, "font_chn_28.fnt", at(height));
  };
  title(LocalizedString("恭喜", "MainCityLayer-恭喜"), 0.6f)->setScale(1.4f);
  title(LocalizedFormat("你已升至%d级", "MainCityLayer-你已升至%d级", {level}), 0.45f);
  if (level >= 10 && level <= 15) {
    title(LocalizedString("您现在开始可以攻打其他玩家", "MainCityLayer-提示可以pvp了"), 0.25f)
        ->setColor({0, 204, 255});
  }
  if (CGameRecordModule::SharedIntance()->GetGameSetIntValue("LoginType") == LoginControl::kSocialNetwork)
    addShareButton(level);

  runAction(sequence(delay(kFadeSeconds), call(this, [this] { closesByTap_ = true; }),
                     delay(kShownSeconds - kFadeSeconds), call(this, &LevelUpPanel::fadeAway)));
  return true;
}

void LevelUpPanel::addShareButton(int level) {
  Menu* menu = Menu::create();
  const Size size = getContentSize();
  parts::button(menu, "btn_null", {size.width / 2, size.height * 0.35f},
                call(this, [level] { MarketAPI::GetSharedInstance()->facebookShareAPI(0, level, 0, 0); }),
                LocalizedString("分享", "MainCityLayer-分享"), 20);
  addChild(menu);
}

bool LevelUpPanel::onTouchBegan(Touch*, TouchEvent*) {
  if (closesByTap_) fadeAway();
  return true;
}

void LevelUpPanel::fadeAway() {
  closesByTap_ = false;
  stopAllActions();
  runAction(sequence(fadeTo(kFadeSeconds, 0), call(this, [this] { removeFromParent(); })));
}
