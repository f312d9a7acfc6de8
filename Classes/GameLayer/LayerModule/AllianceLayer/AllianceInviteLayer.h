#pragma once

#include "GameLayer/GeneralLayer/TabWindow.h"
#include "GameLayer/LayerModule/FriendLayer/PlayerListLayer.h"
#include "engine/ui/EditBox.h"

/// Who comes into the player's alliance: invitations, applications, and invitations to be withdrawn.
class AllianceInviteLayer : public TabWindow {
 public:
  ENG_CREATE(AllianceInviteLayer)
  bool init() override;

 private:
  enum { Invite, Approve, Withdraw };

  std::function<eng::Node*()> page(PlayerListLayer::PLAYER_LIST_TYPE type);
  void tabChosen(int tab) override;
  bool showLists();
  bool sendInvitation();

  void pressButton();
  void inviteByID();
  void invite(int player);
  void tapPlayer(int player);

  int invited_ = 0;  // goes out when the open invitations are known
  eng::Ref<eng::Label> caption_;
  eng::Ref<eng::EditBox> id_;
  eng::Ref<MenuItemButton> button_;
};
