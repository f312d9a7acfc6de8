#pragma once

#include <utility>

#include "GameClass/DefineModule/GeneralDataManage.h"

/// What stays when a lost connection makes the player's data anew, until another player logs in.
template <class Value>
class PlayersState {
 public:
  Value& get() {
    const int player = GeneralDataManage::sharedInstance()->GetPlayID();
    if (std::exchange(player_, player) != player) value_ = {};
    return value_;
  }
  /// When the game ends.
  void forget() { value_ = {}; }

 private:
  int player_ = 0;
  Value value_;
};
