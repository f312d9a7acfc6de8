#include "GameLayer/LayerModule/SettingLayer/SettingLayer.h"

#include "CSoundSystem.h"
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameClass/LoginModule/LoginControl.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/LoginLayer/AccountBoundLayer.h"
#include "JavaBridge.h"
#include "LocalizedString.h"
#include "MarketAPI.h"

using namespace eng;

static int setting(const char* name) {
  return CGameRecordModule::SharedIntance()->GetGameSetIntValue(name);
}

bool SettingLayer::init() {
  if (!WindowLayer::init(LocalizedString("设置"), {300, 200})) return false;
  effect_ = addButton("sound", "音效", 0, &SettingLayer::effect);
  addButton("help", "帮助", 1, &SettingLayer::help);
  addButton("feedback", "反馈", 2, &SettingLayer::feedback);
  music_ = addButton("music", "音乐", 3, &SettingLayer::music);
  const int login = setting("LoginType");
  if (login != LoginControl::kEMail)
    addButton("account", login == LoginControl::kSocialNetwork ? "退出" : "账号", 4, &SettingLayer::account);
  showSwitches();
  return true;
}

/// In rows of three.
MenuItemButton* SettingLayer::addButton(const char* picture, const char* title, int place,
                                        void (SettingLayer::*press)()) {
  const Vec2 middle{75.f * float(1 + place % 3), place < 3 ? 125.f : 65.f};
  const std::string normal = std::string(picture) + "_normal.png",
                    selected = std::string(picture) + "_selected.png";
  MenuItemButton* button = MenuItemButton::itemFromFrame(normal.c_str(), selected.c_str(), normal.c_str(),
                                                         call(this, [this, press] {
                                                           playWAV("Sound/btn_click.wav");
                                                           (this->*press)();
                                                         }));
  button->setPosition(middle);
  getMenu()->addChild(button);
  parts::text(this, LocalizedString(title), middle - Vec2{0, 30});
  return button;
}

/// What is off looks pressed.
void SettingLayer::showSwitches() {
  setting("SoundEffect") ? effect_->unselected() : effect_->selected();
  setting("Music") ? music_->unselected() : music_->selected();
}

bool SettingLayer::turn(const char* name) {
  const bool on = setting(name) == 0;
  CGameRecordModule::SharedIntance()->SetGameSetIntValue(name, on);
  showSwitches();
  return on;
}

void SettingLayer::effect() {
  turn("SoundEffect");
}

void SettingLayer::music() {
  if (turn("Music")) {
    CSoundSystem::SharedIntance()->PlayBgMusic("Sound/Tribute_to_Lunor.mp3", true);
  } else {
    CSoundSystem::SharedIntance()->StopBgMusic();
  }
}

void SettingLayer::feedback() {
  openFeedback_JNI();
}

void SettingLayer::help() {
  openHelpView_JNI();
}

void SettingLayer::account() {
  switch (setting("LoginType")) {
    case LoginControl::kGuest:
      return AccountBoundLayer::create()->open();
    case LoginControl::kSocialNetwork:
      return MarketAPI::GetSharedInstance()->facebookLogoutAPI();
    default:
      MarketAPI::GetSharedInstance()->openMarketInterface();
  }
}
