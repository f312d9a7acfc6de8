#pragma once

#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"

/// The window of the announcements and the gifts, which also leads to the diamonds and to the daily draw.
class CampaignAndWelfareLayer : public WindowLayer {
 public:
  static constexpr int kTag = 74;

  static void open();
  /// Not while the tutorial leads, and only over the city.
  static void openByItself();

  ENG_CREATE(CampaignAndWelfareLayer)
  bool init() override;
  void close() override;

 private:
  enum Button { Events, Welfare, Recharge, Draw };
  void btnClick(Button button);
  void switchToLayerByBtnTag(Button button);
  void refreshButtons();

  Button current_ = Events;
  eng::Ref<eng::Node> page_;
  eng::Ref<MenuItemButton> buttons_[4];
};
