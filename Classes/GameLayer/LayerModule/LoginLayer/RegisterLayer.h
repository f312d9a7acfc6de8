#pragma once

#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "GameLayer/LayerModule/LoginLayer/AccountForm.h"

class LoginInputView;
class LoginView;

/// Registers an e-mail account and logs in with it. It hides the login dialog meanwhile.
class RegisterLayer : public WindowLayer {
 public:
  ENG_CREATE(RegisterLayer)
  bool init(LoginInputView* loginDialog, LoginView* loginView);

 private:
  void registerBtnClick();
  void returnBtnClick();

  eng::Weak<LoginInputView> loginDialog_;
  eng::Weak<LoginView> loginView_;
  eng::Ref<AccountForm> form_;
};
