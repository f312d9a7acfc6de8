#pragma once

#include "GameLayer/GeneralLayer/WindowLayer.h"

/// Lets the player choose one of his friends:
///
///     EmailFriendListLayer::create(call(this, &EmailWriteLayer::setReceiveID))->open();
class EmailFriendListLayer : public WindowLayer {
 public:
  static EmailFriendListLayer* create(eng::Callback<int> choose) {
    return eng::create<EmailFriendListLayer>(std::move(choose));
  }
  bool init(eng::Callback<int> choose);
};
