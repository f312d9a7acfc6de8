#include "GameLayer/LayerModule/LoginLayer/LoginView.h"

#include "CSoundSystem.h"
#include "GameClass/CGameManageModule.h"
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameClass/LoginModule/LoginControl.h"
#include "GameConfig.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "JavaBridge.h"
#include "MarketAPI.h"
#include "engine/action/Action.h"
#include "engine/text/Label.h"
#include "engine/ui/Menu.h"

using namespace eng;

static constexpr float kSlideSeconds = 0.5f;

static LoginControl* login() {
  return CGameManageModule::SharedIntance()->GetLoginControl();
}

bool LoginView::init() {
  if (!Layer::init()) return false;
  const auto [width, height] = getContentSize();
  const auto slideIn = [](Node* node, Vec2 from, Vec2 to) {
    node->setPosition(from);
    node->runAction(moveTo(kSlideSeconds, to));
  };

  addChild(createLoginBackground());
  Sprite* title = createGameTitle();
  slideIn(title, {width / 2, height + 40}, {width / 2, height - 40});
  addChild(title);

  Sprite* plate = Sprite::createWithFrameName("startbtnback.png");
  slideIn(plate, {width / 2, -20}, {width / 2, 40});
  addChild(plate);
  auto* start = MenuItemButton::itemFromFrame("loginStartBtn_normal.png", "loginStartBtn_select.png", nullptr,
                                              call(this, &LoginView::startGameBtnClick));
  slideIn(start, {width / 2, -20}, {width / 2, 40});
  addChild(Menu::create(std::vector<MenuItem*>{start}), 1);

  Label* version = Label::create("V" + JNI_GetGameVersion(), 14);
  version->setShadow({1, -1}, 1, 0);
  version->setAnchorPoint(0, 1);
  version->setPosition(5, height - 5);
  addChild(version);

  CSoundSystem::SharedIntance()->PlayBgMusic("Sound/login_sound.mp3", false);
  login()->RequestServerList();
  return true;
}

void LoginView::startGameBtnClick() {
  playWAV("Sound/btn_click.wav");
  if (CGameRecordModule::SharedIntance()->GetGameSetIntValue("LoginType") == LoginControl::kStoreAccount) {
    MarketAPI::GetSharedInstance()->openLoginInterface();
    return;
  }
  const std::string guest = GameConfig::shared().guestName();
  login()->SetLoginType(LoginControl::kGuest);
  login()->SetLoginInfoName(guest, guest);
  login()->setLoginFlag();
  login()->StartLogin();
}
