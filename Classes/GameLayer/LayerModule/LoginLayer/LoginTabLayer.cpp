/*
 * Holds the server page and, given at least two login types, a login type page, and switches
 * between them by tabs. Both pages are built at once and stay alive; a tab tap only changes which
 * one is visible. The choices themselves are handled by the pages.
 */
#include "GameLayer/LayerModule/LoginLayer/LoginTabLayer.h"

#include "GameFunction.h"
#include "GameLayer/LayerModule/LoginLayer/LoginChoices.h"
#include "GameLayer/LayerModule/LoginLayer/LoginServerTab.h"
#include "GameLayer/LayerModule/LoginLayer/LoginStyleTab.h"
#include "LocalizedString.h"

using namespace eng;

LoginTabLayer* LoginTabLayer::createwithwhitchtab(int firstPage) {
  LoginTabLayer* layer = create();
  // Falls back to the servers when there is no login type tab. The call is needed because init()
  // leaves the pages as created, with none hidden.
  layer->tabClickEvent(firstPage == kLoginTypes && layer->loginTab_ ? layer->loginTab_ : layer->serverTab_);
  return layer;
}

bool LoginTabLayer::init() {
  if (!WindowLayer::init("", {400, 250})) return false;
  getFrame()->leaveRoomForTabs();
  const bool several = offeredLoginTypes().size() >= 2;
  if (several) {
    loginTab_ = addTab(kLoginTypes, "登录", 20);
    loginTypePage_ = LoginStyleTab::create();
    addChild(loginTypePage_);
  }
  // Takes the first place at x 20 when it is the only tab.
  serverTab_ = addTab(kServers, "服务器", several ? 98 : 20);
  serverPage_ = LoginServerTab::create();
  addChild(serverPage_);
  return true;
}

MenuItemTab* LoginTabLayer::addTab(int tab, const char* title, float x) {
  auto* button = MenuItemTab::itemFromFrameAndTitle(
      "btn_tab.png", "btn_tab_selected.png", "btn_tab_selected.png", LocalizedString(title, "登录界面"), 14,
      call(this, &LoginTabLayer::tabClickEvent));
  button->setTag(tab);
  button->setAnchorPoint(0, 0);
  button->setPosition(x, 177);
  getMenu()->addChild(button);
  return button;
}

void LoginTabLayer::tabClickEvent(Node* tab) {
  playWAV("Sound/btn_click.wav");
  const auto show = [tab](MenuItemTab* one, Node* page) {
    // The login type tab and its page are missing together, so this also guards the page below.
    if (!one) return;
    one == tab ? one->selected() : one->unselected();
    // The open tab can't be tapped again.
    one->setEnabled(one != tab);
    page->setVisible(one == tab);
  };
  show(serverTab_, serverPage_);
  show(loginTab_, loginTypePage_);
}
