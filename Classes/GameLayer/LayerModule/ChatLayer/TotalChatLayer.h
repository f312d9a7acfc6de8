#pragma once

#include "GameClass/SubModule/ChatModule/ChatData.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/LayerModule/ChatLayer/ChatLayer.h"
#include "engine/scene/Layer.h"
#include "engine/ui/EditBox.h"
#include "engine/ui/Menu.h"

/// The chat on the main screen: a strip in the corner with the latest lines, which opens to a window with
/// channels and an input.
class TotalChatLayer : public eng::Layer, public eng::EditBoxDelegate {
 public:
  ENG_CREATE(TotalChatLayer)
  bool init() override;
  bool onTouchBegan(eng::Touch* touch, eng::TouchEvent* event) override;

  void editBoxTextChanged(eng::EditBox* box, const std::string& text) override;
  /// Says the typed line.
  void editBoxReturn(eng::EditBox* box) override;

 private:
  void changeToSmallStatus();
  void changeToLargeStatus();
  void showWindow();
  void build(const char* frame, const eng::Rect& centre, eng::Rect system, eng::Rect lines);
  void addTabs();
  void chooseChannel(int type);
  void changeToPrivate(eng::Object* partner);
  void showPartner();
  /// False keeps the line in the box.
  bool say(const std::string& text);

  eng::Ref<eng::Menu> menu_;
  eng::Ref<ChatLayer> lines_;
  // Of the window:
  std::vector<eng::Ref<MenuItemButton>> tabs_;
  eng::Ref<eng::EditBox> input_;
  eng::Ref<eng::Label> partnerName_;
};
