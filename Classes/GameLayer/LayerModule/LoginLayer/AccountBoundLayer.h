#pragma once

#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "GameLayer/LayerModule/LoginLayer/AccountForm.h"

/// A guest binds an e-mail account to the player, or removes it again.
class AccountBoundLayer : public WindowLayer {
 public:
  ENG_CREATE(AccountBoundLayer)
  bool init() override;

 private:
  void getAccountBindRefresh();
  void createAccountBindInfoLayer();
  void createAccountInputLayer();
  void boundOrDelboundBtnClick();
  void boundBtnClick();
  void delAccountBindSure();

  eng::Ref<eng::Node> content_;
  eng::Ref<AccountForm> form_;
};
