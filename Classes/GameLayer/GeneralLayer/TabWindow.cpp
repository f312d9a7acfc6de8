#include "GameLayer/GeneralLayer/TabWindow.h"

#include "GameFunction.h"
#include "GameLayer/GeneralLayer/UIHelper.h"

using namespace eng;

void TabWindow::addTabs(const std::vector<Tab>& tabs, Vec2 firstTab, Vec2 page, int chosen) {
  constexpr float kPitch = 77.6f;
  tabs_ = tabs;
  pagePlace_ = page;
  Menu* menu = Menu::create();
  addChild(menu, 2);
  for (const Tab& tab : tabs) {
    MenuItemTab* button = MenuItemTab::itemFromFrameAndTitle(
        "btn_tab.png", "btn_tab_selected.png",
        tab.createPage ? "btn_tab_selected.png" : "btn_tab_disabled.png", tab.title, 14,
        call(this, [this](Node* pressed) { chooseTab(pressed->getTag()); }));
    button->setAnchorPoint(0, 0);
    button->setPosition(firstTab + Vec2{kPitch * float(buttons_.size()), 0});
    button->setTag(int(buttons_.size()));
    button->setVisible(!tab.hidden);
    menu->addChild(button);
    buttons_.push_back(button);
  }
  show(chosen);
}

void TabWindow::chooseTab(int tab) {
  playWAV("Sound/btn_click.wav");
  clearTips();
  show(tab);
  tabChosen(tab);
}

void TabWindow::show(int tab) {
  tab_ = tab;
  for (MenuItemTab* button : buttons_) {
    const bool chosen = button->getTag() == tab;
    chosen ? button->selected() : button->unselected();
    button->setEnabled(!chosen && tabs_[size_t(button->getTag())].createPage);
  }
  if (page_) page_->removeFromParent(false);  // one that is kept goes on when it comes back
  page_ = tabs_[size_t(tab)].createPage();
  page_->setPosition(pagePlace_);
  addChild(page_, 1);
}

void TabWindow::close() {
  clearTips();
  WindowLayer::close();
}
