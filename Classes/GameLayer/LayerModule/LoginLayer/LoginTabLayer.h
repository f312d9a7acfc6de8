#pragma once

#include "GameLayer/GeneralLayer/MenuItemTab.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"

class LoginServerTab;
class LoginStyleTab;

/// Where the player chooses the game server and, where the store offers several, the way to log in. It lies
/// on the login screen.
class LoginTabLayer : public WindowLayer {
 public:
  enum Tab { kServers, kLoginTypes };
  static LoginTabLayer* createwithwhitchtab(int firstPage);
  ENG_CREATE(LoginTabLayer)
  bool init() override;

 private:
  MenuItemTab* addTab(int tab, const char* title, float x);
  void tabClickEvent(eng::Node* tab);

  eng::Ref<MenuItemTab> serverTab_, loginTab_;
  eng::Ref<LoginServerTab> serverPage_;
  eng::Ref<LoginStyleTab> loginTypePage_;
};
