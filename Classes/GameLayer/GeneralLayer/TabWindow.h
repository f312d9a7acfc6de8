#pragma once

#include <functional>
#include <vector>

#include "GameLayer/GeneralLayer/MenuItemTab.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"

/// A window with tabs. Only the chosen one's page is in it; each choice makes it anew, or brings back one
/// that the window has kept.
class TabWindow : public WindowLayer {
 public:
  void close() override;

 protected:
  struct Tab {
    const char* title;
    std::function<eng::Node*()> createPage;  ///< null: it is disabled
    bool hidden = false;
  };
  /// A page that is made when it is first chosen, and brought back as it was.
  template <class Page, class... Args>
  static std::function<eng::Node*()> keptPage(Args... args) {
    return [page = eng::Ref<eng::Node>(), args...]() mutable {
      if (!page) page = Page::create(args...);
      return page.get();
    };
  }
  /// The places are those of the first tab's and of each page's lower-left corner.
  void addTabs(const std::vector<Tab>& tabs, eng::Vec2 firstTab, eng::Vec2 page, int chosen = 0);
  int getTab() const { return tab_; }
  /// As the player does.
  void chooseTab(int tab);
  eng::Node* getPage() const { return page_; }

  /// After the player has chosen a tab.
  virtual void tabChosen(int tab) {}

 private:
  void show(int tab);

  std::vector<Tab> tabs_;
  std::vector<eng::Ref<MenuItemTab>> buttons_;
  int tab_ = 0;
  eng::Vec2 pagePlace_;
  eng::Ref<eng::Node> page_;
};
