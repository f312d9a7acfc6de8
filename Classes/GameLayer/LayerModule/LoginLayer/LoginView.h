#pragma once

#include <string>

#include "GameClass/LoginModule/LoginGate.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "engine/scene/Layer.h"

/// The first screen: starts the login that the player last chose, or another.
class LoginView : public eng::Layer, public LoginScreen {
 public:
  ENG_CREATE(LoginView)
  bool init() override;

  // What the buttons show, and what start does. The choosers call them.
  void SetServerID(int serverID) override;
  void SetLoginType(int loginType);

  // For the account that the player gave. A name with a blank is refused.
  void BeginLoginInfo(const std::string& name, const std::string& password);
  void BeginRegisterInfo(const std::string& name, const std::string& password);

  /// Opens the small chooser of login types.
  void selectLoginTypeClick();
  /// Makes room for a dialog.
  void disappear() { showControls(false); }
  void recover() { showControls(true); }

  /// The store has no page of the game to lead to.
  void DownLoadGame() override {}

 private:
  void initView();
  void BtnAnimation();
  void startbtnafterout();
  void showControls(bool visible);
  void startGameBtnClick();
  void openAccount();
  void clickOnServerBtn();
  void clickOnLoginTypeBtn();
  void openChooser(int tab);
  bool takeAccount(const std::string& name, const std::string& password);

  int loginType_ = 0;
  bool severalLoginTypes_ = false;
  eng::Ref<eng::Node> title_, startPlate_;
  eng::Ref<MenuItemButton> startButton_, serverButton_, loginTypeButton_;
};
