/*
 * Runs the login screen from its opening animation to the start of a login. The server and login
 * type buttons open the choosers, which report back through SetServerID() and SetLoginType(). The
 * start button logs a guest in at once; for other types it waits for the login control's
 * permission and then opens the store's login or the e-mail dialog. Names and passwords given to
 * this view pass through takeAccount() before the login control starts.
 */
#include "GameLayer/LayerModule/LoginLayer/LoginView.h"

#include "CSoundSystem.h"
#include "GameClass/CGameManageModule.h"
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameClass/LoginModule/LoginControl.h"
#include "GameConfig.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/LoginLayer/LoginChoices.h"
#include "GameLayer/LayerModule/LoginLayer/LoginInputView.h"
#include "GameLayer/LayerModule/LoginLayer/LoginTabLayer.h"
#include "GameLayer/LayerModule/LoginLayer/LoginTypeView.h"
#include "GameResourceModule.h"
#include "LocalizedString.h"
#include "MarketAPI.h"
#include "engine/action/Action.h"
#include "engine/text/Label.h"
#include "engine/ui/Menu.h"

using namespace eng;

static constexpr float kSlideSeconds = 0.5f, kButtonHeight = 40;
// Used as the tag and as the drawing order, which puts the chooser above the dialogs at 3 to 5.
static constexpr int kChooserTag = 99;

static LoginControl* login() {
  return CGameManageModule::SharedIntance()->GetLoginControl();
}

bool LoginView::init() {
  if (!Layer::init()) return false;
  // Comes first, because SetServerID() and SetLoginType() write to the buttons made here and the
  // latter needs severalLoginTypes_.
  initView();
  const CGameRecordModule* settings = CGameRecordModule::SharedIntance();
  SetServerID(settings->GetGameSetIntValue("LoginServer"));
  SetLoginType(settings->GetGameSetIntValue("LoginType"));

  login()->SetLoginLayer(this);
  login()->RequestGameVersion();
  CSoundSystem::SharedIntance()->PlayBgMusic("Sound/login_sound.mp3", false);
  BtnAnimation();
  GameResourceModule::SharedIntance()->prepareAfterLogin();
  return true;
}

// Places the title above the upper edge and the start button with its plate at the lower one;
// BtnAnimation() moves them to their final places.
void LoginView::initView() {
  const auto [width, height] = getContentSize();
  addChild(createLoginBackground());
  title_ = createGameTitle();
  title_->setPosition(width / 2, height + 40);
  addChild(title_);
  startPlate_ = Sprite::createWithFrameName("startbtnback.png");
  startPlate_->setPosition(width / 2, -20);
  addChild(startPlate_);

  // These buttons wait, hidden and disabled, at the spot where the start button will come to rest,
  // so that startbtnafterout() can slide them out from there.
  const auto choice = [width = width](const char* title, MenuHandler handler) {
    auto* button = MenuItemButton::itemFromFrameAndTitle("loginBlack_normal.png", "loginBlack_select.png",
                                                         nullptr, title, 12, handler, {0, 200, 0});
    button->setPosition(width / 2, kButtonHeight);
    button->setVisible(false);
    button->setEnabled(false);
    return button;
  };
  severalLoginTypes_ = offeredLoginTypes().size() >= 2;
  serverButton_ = choice("", call(this, &LoginView::clickOnServerBtn));
  loginTypeButton_ =
      choice(LocalizedString("账号", "登录界面选择服务器按钮"), call(this, &LoginView::clickOnLoginTypeBtn));
  startButton_ = MenuItemButton::itemFromFrame("loginStartBtn_normal.png", "loginStartBtn_select.png",
                                               nullptr, call(this, &LoginView::startGameBtnClick));
  startButton_->setPosition(width / 2, -20);
  // Order 1 keeps the buttons above the start plate, which is added at the default order.
  addChild(Menu::create(std::vector<MenuItem*>{serverButton_, loginTypeButton_, startButton_}), 1);

  const std::string name = login()->GetGameVersion();
  Label* version = Label::create(name.empty() ? "" : "V" + name, 14);
  version->setShadow({1, -1}, 1, 0);
  version->setAnchorPoint(0, 1);
  version->setPosition(5, height - 5);
  addChild(version);
}

// Button and plate cover the same way in the same time, so they move as one. The other buttons
// follow only when the start button has arrived.
void LoginView::BtnAnimation() {
  const auto [width, height] = getContentSize();
  startButton_->runAction(
      sequence(moveTo(kSlideSeconds, {width / 2, kButtonHeight}), call(this, &LoginView::startbtnafterout)));
  startPlate_->runAction(moveTo(kSlideSeconds, {width / 2, kButtonHeight}));
  title_->runAction(moveTo(kSlideSeconds, {width / 2, height - 40}));
}

void LoginView::startbtnafterout() {
  const float middle = getContentSize().width / 2;
  const auto slideOut = [this](MenuItemButton* button, float x) {
    // If a dialog was opened while the start button was still rising, disappear() has hidden it.
    // The side buttons then stay hidden too, until recover() shows them all.
    button->setVisible(startButton_->isVisible());
    button->setEnabled(true);
    button->runAction(moveTo(kSlideSeconds, {x, kButtonHeight}));
  };
  slideOut(serverButton_, middle - 140);
  if (severalLoginTypes_) slideOut(loginTypeButton_, middle + 120);
}

void LoginView::showControls(bool visible) {
  for (Node* control : std::initializer_list<Node*>{startButton_, startPlate_, serverButton_})
    control->setVisible(visible);
  // recover() must not bring up this button when there is no choice of login type.
  loginTypeButton_->setVisible(visible && severalLoginTypes_);
}

void LoginView::SetServerID(int serverID) {
  CGameRecordModule* records = CGameRecordModule::SharedIntance();
  serverButton_->setTitleString(records->GetServerStringByServerID(serverID, "ServerName"));
  // An unknown status leaves the title in the colour it had before.
  if (const ServerState* state = serverState(records->GetServerIntByServerID(serverID, "ServerStatus")))
    serverButton_->setTitleColor(state->color, state->color, state->color);
  serverButton_->unselected();
}

// The type is kept even when its button is unused, since the start button acts on it.
void LoginView::SetLoginType(int loginType) {
  loginType_ = loginType;
  if (severalLoginTypes_) loginTypeButton_->setTitleString(nameOfLoginType(loginType));
}

void LoginView::startGameBtnClick() {
  playWAV("Sound/btn_click.wav");
  if (loginType_ == LoginControl::kGuest) {
    // A guest has no form to fill in: the guest name serves as both name and password.
    const std::string guest = GameConfig::shared().guestName();
    BeginLoginInfo(guest, guest);
  } else {
    login()->WhenLoginAllowed(call(this, &LoginView::openAccount));
  }
}

// Goes by loginType_ at the time of this call, not at the time of the tap, so a type chosen while
// waiting for permission counts.
void LoginView::openAccount() {
  switch (loginType_) {
    case LoginControl::kSocialNetwork:
      MarketAPI::GetSharedInstance()->facebookLoginAPI();
      break;
    case LoginControl::kEMail:
      addChild(LoginInputView::create(this), 4);
      // The dialog's close() calls recover() to show the controls again.
      disappear();
      break;
    default:
      MarketAPI::GetSharedInstance()->openLoginInterface();
  }
}

void LoginView::clickOnServerBtn() {
  openChooser(LoginTabLayer::kServers);
}

void LoginView::clickOnLoginTypeBtn() {
  openChooser(LoginTabLayer::kLoginTypes);
}

void LoginView::openChooser(int tab) {
  // Clears a chooser that is still open, so two never lie on each other.
  removeChildByTag(kChooserTag);
  addChild(LoginTabLayer::createwithwhitchtab(tab), kChooserTag, kChooserTag);
}

void LoginView::selectLoginTypeClick() {
  playWAV("Sound/btn_click.wav");
  addChild(LoginTypeView::create(this), 3);
}

// The step that login and registration share. A space or tab anywhere in the name shows an alert
// and returns false before the login control is touched; an empty name passes here.
bool LoginView::takeAccount(const std::string& name, const std::string& password) {
  if (name.find_first_of(" \t") != std::string::npos) {
    const char* text = "帐号包含非法字符，请重新输入！";
    AlertTell(LocalizedString(text, text));
    return false;
  }
  login()->SetLoginType(loginType_);
  login()->SetLoginInfoName(name, password);
  return true;
}

void LoginView::BeginLoginInfo(const std::string& name, const std::string& password) {
  if (!takeAccount(name, password)) return;
  // The flag is what sets this apart from a registration, so it has to be set before StartLogin().
  login()->setLoginFlag();
  login()->StartLogin();
}

void LoginView::BeginRegisterInfo(const std::string& name, const std::string& password) {
  if (!takeAccount(name, password)) return;
  login()->SetRegisterFlag();
  login()->StartLogin();
}
