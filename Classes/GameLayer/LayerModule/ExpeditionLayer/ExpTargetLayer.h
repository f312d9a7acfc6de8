#pragma once

#include "GameLayer/GeneralLayer/TabWindow.h"

/// Where the player chooses whom the next army marches against. The expedition window, which it hides, comes
/// back when it closes.
class ExpTargetLayer : public TabWindow {
 public:
  /// The open one, or null.
  static ExpTargetLayer* Instance();

  ENG_CREATE(ExpTargetLayer)
  bool init() override;
  void close() override;
};
