#pragma once

#include "GameLayer/LayerModule/LoginLayer/LoginChoiceTab.h"

/// The ways to log in; on top the present one.
class LoginStyleTab : public LoginChoiceTab {
 public:
  ENG_CREATE(LoginStyleTab)
  bool init() override;

 private:
  void choose(int loginType) override;
  void showCurrentLoginStyle(int loginType);

  eng::Ref<MenuItemButton> current_;
};
