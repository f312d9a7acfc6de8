#pragma once

#include <string>
#include <vector>

#include "GameLayer/GeneralLayer/Spare/MenuItemMove.h"
#include "engine/ui/Menu.h"

/// The frame of a window of 320 × 450 points with a title, tabs and, if wanted, a close button. It belongs on
/// the window's root node, which it closes.
class GeneralTabLayer : public eng::Layer {
 public:
  struct Style {
    bool withCloseButton = true;
    bool narrowTabs = false;
    bool serverList = false;
  };
  /// The first tab is chosen. `tabHandler` gets the tab that the player changes to; its tag is its number,
  /// from 0.
  static GeneralTabLayer* InitLayer(const std::vector<std::string>& tabTitles, eng::MenuHandler tabHandler,
                                    const std::string& title, Style style);
  bool init(const std::vector<std::string>& tabTitles, eng::MenuHandler tabHandler, const std::string& title,
            Style style);

  /// Called with the frame instead of closing; the buttons wait until `setTabTouchEnabled`.
  void SetCloseCallBack(eng::Callback<eng::Node*> handler) { closeHandler_ = std::move(handler); }
  /// Or null.
  MenuItemMove* GetTabButton(int tag) const { return tabs_->getChildByTag<MenuItemMove>(tag); }
  /// As if the player had touched it.
  void selectTabBtnByTag(int tag) { SelecteButton(GetTabButton(tag)); }
  /// Lets a tab shine until it is chosen.
  void SetBtnLightByTag(int tag);
  /// For the close button, too.
  void setTabTouchEnabled(bool enabled);
  /// For a shorter or longer sheet; the server list has none.
  void setBackScaleY(float scale);
  void Close() { getWindow()->removeFromParent(); }

 private:
  void addBackground(bool serverList);
  void addTabs(const std::vector<std::string>& titles, Style style);
  void choose(MenuItemMove* tab);
  void SelecteButton(eng::Node* sender);
  void callCloseCurScene();
  /// What the frame closes.
  eng::Node* getWindow();

  eng::MenuHandler tabHandler_;
  eng::Callback<eng::Node*> closeHandler_;
  eng::Ref<eng::Menu> tabs_;
  eng::Ref<MenuItemButton> closeButton_;
  eng::Ref<eng::Node> sheet_;
  eng::Ref<MenuItemMove> currentTab_;
};
