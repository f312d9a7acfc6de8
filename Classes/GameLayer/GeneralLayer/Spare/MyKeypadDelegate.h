#pragma once

#include "engine/touch/Keypad.h"

/// Asks before the back key ends the game. It works while it is registered with `eng::keypad::add`.
class MyKeypadDelegate : public eng::Object, public eng::KeypadListener {
 public:
  void keyBackClicked() override;
  void keyMenuClicked() override;

 private:
  void onClickYES();
  void onClickNO();
};
