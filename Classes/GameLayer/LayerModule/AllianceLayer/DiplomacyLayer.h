#pragma once

#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "engine/ui/EditBox.h"

/// For who is in no alliance: the way to the list of all, his application or invitation, and founding one. It
/// closes as soon as he is in one.
class DiplomacyLayer : public WindowLayer {
 public:
  ENG_CREATE(DiplomacyLayer)
  bool init() override;

 private:
  void hearNotice(AllianceNotice notice);
  bool showAlliances();
  void pressList();
  void refuse();
  void found();
  /// Why the player can't found one; empty when he can.
  std::string refusal() const;

  AllianceBasicInfo appliedTo_, invitedBy_;
  eng::Ref<eng::Label> state_;
  eng::Ref<MenuItemButton> list_, refuse_;
  eng::Ref<eng::EditBox> name_;
};
