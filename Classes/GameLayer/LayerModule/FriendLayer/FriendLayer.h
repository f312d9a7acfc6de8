#pragma once

#include "GameLayer/GeneralLayer/TabWindow.h"
#include "GameLayer/LayerModule/FriendLayer/PlayerListLayer.h"

/// The player's friends: a tap shows a friend's card, or deletes him while the player edits the list.
class FriendLayer : public TabWindow {
 public:
  ENG_CREATE(FriendLayer)
  bool init() override;

 private:
  void pressBTNEidt();

  bool isEditing_ = false;
  eng::Ref<PlayerListLayer> grid_;
  eng::Ref<MenuItemButton> edit_;
};
