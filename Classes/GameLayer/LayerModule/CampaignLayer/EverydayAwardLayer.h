#pragma once

#include "GameClass/SubModule/AwardModule/AwardData.h"
#include "GameLayer/GeneralLayer/LabelTTFAutoResize.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"

/// The daily draw: a light runs round the prizes and stops at the one that the server has drawn.
class EverydayAwardLayer : public WindowLayer {
 public:
  static void open();
  /// Not for a new player, and not while the tutorial leads.
  static void openByItself();

  ENG_CREATE(EverydayAwardLayer)
  bool init() override;

 private:
  void showPrizes(const std::vector<Award_Struct>& prizes);
  void showTimes();
  void gainAwardBtn();
  void refreshLayer();

  void startmachine();
  void moveLight(float dt);
  void light(size_t place, bool lit);
  void stopmachine();
  void callBackAnim();

  std::vector<Award_Struct> prizes_;
  std::vector<eng::Ref<MenuItemButton>> places_;
  eng::Ref<eng::Node> icons_, wonIcon_;
  eng::Ref<LabelTTFAutoResize> times_, count_;
  Award_Struct won_;
  size_t lit_ = 0;
  float elapsed_ = 0;
};
