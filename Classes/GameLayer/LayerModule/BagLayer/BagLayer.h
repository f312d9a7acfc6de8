#pragma once

#include "GameLayer/GeneralLayer/TabWindow.h"

/// The bag: goods, equipment and gems.
class BagLayer : public TabWindow {
 public:
  ENG_CREATE(BagLayer)
  bool init() override;
  void onExit() override;
  void close() override;

 private:
  void tabChosen(int tab) override;
};
