#pragma once

#include "engine/scene/Layer.h"

/// The first screen: title and start button.
class LoginView : public eng::Layer {
 public:
  ENG_CREATE(LoginView)
  bool init() override;

 private:
  void startGameBtnClick();
};
