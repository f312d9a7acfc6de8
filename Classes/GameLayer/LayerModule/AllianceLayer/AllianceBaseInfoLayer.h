#pragma once

#include <array>
#include <set>
#include <string>

#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "engine/ui/Menu.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextField.h"

/// The alliance itself: how it stands, its notice and its introduction, and what its president and managers
/// do with it as a whole. A tap on a text edits it.
class AllianceBaseInfoLayer : public eng::Layer {
 public:
  ENG_CREATE(AllianceBaseInfoLayer)
  bool init() override;
  bool onTouchBegan(eng::Touch* touch, eng::TouchEvent* event) override;
  void onTouchEnded(eng::Touch* touch, eng::TouchEvent* event) override;
  void update(float seconds) override;

 private:
  struct Text {
    eng::Ref<eng::ScrollView> view;
    eng::Ref<eng::TextField> field;
    eng::Ref<eng::MenuItem> save;
    std::string shown;  ///< as the alliance has it
    float place = 0;    ///< of the field in its view
  };
  using Change = bool (AllianceInfoDataManage::*)(const std::string&);

  void addText(Text& text, const char* title, const char* placeholder, float top, float height,
               Change change);
  void showText(Text& text, const std::string& saved);
  void save(Text& text, Change change);
  bool mayEdit() const;

  void show();
  void upgrade();
  void review();
  void leave();

  AllianceInfo own_;
  std::array<eng::Ref<eng::Label>, 9> values_;
  eng::Ref<eng::Menu> menu_;
  eng::Ref<MenuItemButton> upgrade_, review_, leave_;
  Text notice_, introduction_;
  std::set<int> asked_;
};
