#pragma once

#include "engine/scene/Layer.h"

/// A strip with the player's friends that slides up from the window's bottom edge, and down again with a
/// touch over it.
///
///     FriendListLayer* friends = FriendListLayer::create(call(this, &GiftLayer::giveTo));
///     addChild(friends);
///     friends->appear();
class FriendListLayer : public eng::Layer {
 public:
  static FriendListLayer* create(eng::Callback<int> choose) {
    return eng::create<FriendListLayer>(std::move(choose));
  }
  bool init(eng::Callback<int> choose);
  void appear();
  void disappear();
  bool getIsShow() const { return isShown_; }

  bool onTouchBegan(eng::Touch* touch, eng::TouchEvent* event) override;
  void onTouchEnded(eng::Touch* touch, eng::TouchEvent* event) override { disappear(); }

 private:
  void slide(float y);

  bool isShown_ = false;
};
