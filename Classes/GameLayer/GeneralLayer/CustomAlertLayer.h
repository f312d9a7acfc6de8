#pragma once

#include <string>

#include "GameClass/DefineModule/ToPlayer.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "engine/ui/Menu.h"

using Alert_Type = int;
/// OK and Cancel; a touch beside the box closes it without an answer.
inline constexpr Alert_Type kAlertAsks = 0;
/// OK alone.
inline constexpr Alert_Type kAlertTells = 1;
/// Receives the alert box.
using AlertHandler = eng::Callback<eng::Node*>;

/// The one alert box, above everything else. A new message takes the place of the one that is shown; the box
/// stays until each of them was answered. A question is answered once and closes the box.
///
///     CustomAlertLayer::GetsharedInstance()->AlertShow(text, kAlertAsks, call(this, &ShopLayer::buy));
class CustomAlertLayer : public eng::Layer {
 public:
  /// To be asked for at each use: a closed box is gone.
  static CustomAlertLayer* GetsharedInstance();

  void AlertShow(const std::string& text, Alert_Type type);
  /// Always pops up anew. The handlers may show other alerts.
  void AlertShow(const std::string& text, Alert_Type type, AlertHandler ok, AlertHandler cancel = {});
  /// Other titles for the buttons of the message that is shown; null keeps a title.
  void SetStrInYesNO(const char* ok, const char* cancel);
  /// Closes the box at once, whatever it shows.
  void closeButtonCallBack() { removeFromParent(); }

  ENG_CREATE(CustomAlertLayer)
  bool init() override;
  bool onTouchBegan(eng::Touch* touch, eng::TouchEvent* event) override;

 private:
  void fillBox(const std::string& text);
  MenuItemButton* addButton(eng::Menu* menu, const char* title, float x, eng::MenuHandler handler);
  void BtnOKAction();
  void BtnCancelAction();
  void answer(AlertHandler handler);
  void showAlertView();
  void dismissAlertView();

  AlertHandler ok_, cancel_;
  eng::Ref<MenuItemButton> okButton_, cancelButton_;
  eng::Ref<eng::Node> box_;
  Alert_Type type_ = kAlertAsks;
  int unanswered_ = 0;  // 0 on the scene: it is closing
};
