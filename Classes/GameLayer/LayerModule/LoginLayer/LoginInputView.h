#pragma once

#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "GameLayer/LayerModule/LoginLayer/AccountForm.h"
#include "engine/ui/MenuItem.h"

class LoginView;

/// Logs in with an e-mail account, or leads to the registration of one. It lies on the login screen.
class LoginInputView : public WindowLayer {
 public:
  ENG_CREATE(LoginInputView)
  bool init(LoginView* loginView);
  void close() override;

 private:
  void addRememberToggle();
  void showRemember();
  void loginBtnClick();
  void registerBtnClick();
  void savePwd();

  bool rememberPassword_ = false;
  eng::Weak<LoginView> loginView_;
  eng::Ref<AccountForm> form_;
  eng::Ref<eng::MenuItem> rememberToggle_;
};
