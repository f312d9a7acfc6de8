#pragma once

#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "engine/ui/EditBox.h"

/// A new player chooses who he is: picture, talent and name. Once the server has taken the role, the city
/// opens.
class CreateRoleLayer : public WindowLayer {
 public:
  ENG_CREATE(CreateRoleLayer)
  bool init() override;

 private:
  /// What the player steps through with a pair of arrows.
  struct Choice {
    int index = 0, count;
    void (CreateRoleLayer::*show)(int index);
    eng::Ref<MenuItemButton> left = {}, right = {};
    eng::Ref<eng::Node> picture = {};
  };
  void addArrows(Choice& choice, int firstTag, eng::Vec2 left, eng::Vec2 right);
  void step(Choice& choice, int by);
  void showPicture(Choice& choice, const std::string& frame, eng::Vec2 place, float scale);
  void showSelectIcon(int index);
  void showSelectTalent(int index);
  void createDonePressed();
  void removeThisLayer();

  Choice icon_{.count = 16, .show = &CreateRoleLayer::showSelectIcon};
  Choice talent_{.count = 3, .show = &CreateRoleLayer::showSelectTalent};
  eng::Ref<eng::Node> talentPanel_;
  eng::Ref<eng::EditBox> nickname_;
};
