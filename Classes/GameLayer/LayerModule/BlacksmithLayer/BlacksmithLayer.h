#pragma once

#include "GameLayer/GeneralLayer/TabWindow.h"

/// The smithy: equipment is sold and bought here, and gems are combined.
class BlacksmithLayer : public TabWindow {
 public:
  /// The building's menu comes back when the window closes.
  static BlacksmithLayer* createWithBuilding(int serial) { return eng::create<BlacksmithLayer>(serial); }
  bool init(int serial);
  void close() override;

 private:
  int serial_ = 0;
};
