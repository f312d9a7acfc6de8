/*
 * Shows the registration form over the login dialog that opened it. Registering checks the form
 * and passes the account to the login view, which starts the login with the register flag set.
 * Going back shows the hidden dialog again and removes this one.
 */
#include "GameLayer/LayerModule/LoginLayer/RegisterLayer.h"

#include "GameFunction.h"
#include "GameLayer/LayerModule/LoginLayer/LoginInputView.h"
#include "GameLayer/LayerModule/LoginLayer/LoginView.h"
#include "LocalizedString.h"

using namespace eng;

bool RegisterLayer::init(LoginInputView* loginDialog, LoginView* loginView) {
  if (!WindowLayer::init(LocalizedString("注册"), {300, 200})) return false;
  loginDialog_ = loginDialog;
  loginView_ = loginView;
  form_ = AccountForm::create(kNewAccount);
  addChild(form_);
  getMenu()->removeAllChildren();  // one goes back instead of closing it
  getMenu()->addChild(formButton("返回", 110, call(this, &RegisterLayer::returnBtnClick)));
  getMenu()->addChild(formButton("注册", 190, call(this, &RegisterLayer::registerBtnClick)));
  return true;
}

void RegisterLayer::registerBtnClick() {
  playWAV("Sound/btn_click.wav");
  // A failed check leaves the form open for correction.
  if (loginView_ && form_->check()) loginView_->BeginRegisterInfo(form_->address(), form_->password());
}

void RegisterLayer::returnBtnClick() {
  playWAV("Sound/btn_click.wav");
  // The dialog was only hidden, so the player's input in it is still there.
  if (loginDialog_) loginDialog_->setVisible(true);
  removeFromParent();
}
