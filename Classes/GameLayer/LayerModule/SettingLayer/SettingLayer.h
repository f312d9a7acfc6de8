#pragma once

#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"

/// Switches sounds and music, and leads to help, feedback and the player's account.
class SettingLayer : public WindowLayer {
 public:
  ENG_CREATE(SettingLayer)
  bool init() override;

 private:
  MenuItemButton* addButton(const char* picture, const char* title, int place, void (SettingLayer::*press)());
  void showSwitches();
  /// Whether it is on now.
  bool turn(const char* setting);
  void effect();
  void music();
  void feedback();
  void help();
  void account();

  eng::Ref<MenuItemButton> effect_, music_;
};
