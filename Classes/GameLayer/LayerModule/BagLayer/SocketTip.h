#pragma once

#include "GameLayer/LayerModule/BagLayer/ItemShowLayer.h"

/// The tip over a socket of a piece of equipment: its gem, or that there is none, and a button to change
/// that.
class SocketTip : public ItemShowLayer {
 public:
  static SocketTip* create(int gem, eng::Callback<> change) {
    return eng::create<SocketTip>(gem, std::move(change));
  }
  bool init(int gem, eng::Callback<> change);

 private:
  void press();

  eng::Callback<> change_;
};
