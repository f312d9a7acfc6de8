#pragma once

#include "GameLayer/GeneralLayer/TabWindow.h"
#include "engine/ui/EditBox.h"

/// Asks other players to be friends: a neighbour, or the one with the typed id.
class AddFriendLayer : public TabWindow {
 public:
  ENG_CREATE(AddFriendLayer)
  bool init() override;

 private:
  void pressPlayer(int player);
  void pressBTNAddFriend();

  eng::Ref<eng::EditBox> id_;
};
