/*
 * Shows the e-mail login dialog, filled from the saved settings if the password is to be
 * remembered. The login button checks the form and hands its address and password to the login
 * view, which starts the login. The register button lays a RegisterLayer over this dialog and only
 * hides it, so that the way back finds the form as it was. Closing the dialog brings back the
 * login view's controls.
 */
#include "GameLayer/LayerModule/LoginLayer/LoginInputView.h"

#include "GameClass/CGameManageModule.h"
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameClass/LoginModule/LoginControl.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/LabelTTFAutoResize.h"
#include "GameLayer/LayerModule/LoginLayer/LoginView.h"
#include "GameLayer/LayerModule/LoginLayer/RegisterLayer.h"
#include "LocalizedString.h"

using namespace eng;

bool LoginInputView::init(LoginView* loginView) {
  if (!WindowLayer::init(LocalizedString("邮箱登录"), {300, 200})) return false;
  loginView_ = loginView;
  form_ =
      AccountForm::create(std::vector<AccountForm::Line>{{"账号:", "输入Email帐号"}, {"密码:", "输入密码"}});
  addChild(form_);
  const CGameRecordModule* settings = CGameRecordModule::SharedIntance();
  // Has to be read before addRememberToggle(), which shows this value and passes it on.
  rememberPassword_ = settings->GetGameSetIntValue("RememberPassword") != 0;
  if (rememberPassword_)
    form_->fill(settings->GetGameSetStringValue("UserName"), settings->GetGameSetStringValue("Password"));
  addRememberToggle();
  getMenu()->addChild(formButton("登录", 110, call(this, &LoginInputView::loginBtnClick)));
  getMenu()->addChild(formButton("注册", 190, call(this, &LoginInputView::registerBtnClick)));
  return true;
}

void LoginInputView::addRememberToggle() {
  // The selected picture is the same empty circle with the tick as its child, so switching the
  // state only seems to add the tick.
  Sprite* ticked = Sprite::createWithFrameName("circle_null.png");
  Sprite* tick = Sprite::createWithFrameName("circle_selected.png");
  tick->setScale(1.25f);
  tick->setPosition(11, 11);
  ticked->addChild(tick);
  rememberToggle_ = MenuItemImage::create(Sprite::createWithFrameName("circle_null.png"), ticked, nullptr,
                                          call(this, &LoginInputView::savePwd));
  rememberToggle_->setName("记住密码");
  rememberToggle_->setAnchorPoint(0, 1);
  rememberToggle_->setPosition(80, 88);
  getMenu()->addChild(rememberToggle_);
  showRemember();

  auto* label =
      LabelTTFAutoResize::create(LocalizedString("记住密码"), Size{100, 20}, Align::Center, "HYb1gj", 12);
  label->setColor(colors::black);
  label->setAnchorPoint(0, 0);
  label->setPosition(81, 64);
  addChild(label);
}

// Brings both the circle and the login control in line with rememberPassword_. It runs at the
// start as well as after each tap, so the control knows the choice even if the player never
// touches it.
void LoginInputView::showRemember() {
  rememberPassword_ ? rememberToggle_->selected() : rememberToggle_->unselected();
  CGameManageModule::SharedIntance()->GetLoginControl()->SetRememberPassword(rememberPassword_);
}

void LoginInputView::savePwd() {
  playWAV("Sound/btn_click.wav");
  rememberPassword_ = !rememberPassword_;
  showRemember();
}

void LoginInputView::loginBtnClick() {
  playWAV("Sound/btn_click.wav");
  // A form that fails its check keeps the dialog open and starts nothing.
  if (loginView_ && form_->check()) loginView_->BeginLoginInfo(form_->address(), form_->password());
}

void LoginInputView::registerBtnClick() {
  playWAV("Sound/btn_click.wav");
  if (!loginView_) return;
  // Order 5 puts it above this dialog, which the login view adds at 4.
  loginView_->addChild(RegisterLayer::create(this, loginView_), 5);
  setVisible(false);
}

void LoginInputView::close() {
  // Undoes the disappear() with which the login view made room for this dialog.
  if (loginView_) loginView_->recover();
  removeFromParent();
}
