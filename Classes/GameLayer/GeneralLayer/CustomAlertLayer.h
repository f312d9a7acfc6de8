#pragma once

#include <string>

#include "SingleInstance.h"
#include "engine/scene/ColorLayer.h"
#include "engine/text/Label.h"

/// The one alert box: a message that the player must answer before anything else.
class CustomAlertLayer : public eng::ColorLayer {
 public:
  static CustomAlertLayer* GetsharedInstance() { return SingleInstance<CustomAlertLayer>::get(); }

  /// Shows the message on the running scene; type 1 has only an OK button.
  void AlertShow(const std::string& message, int type);

  void registerWithTouchDispatcher() override;
  bool onTouchBegan(eng::Touch* touch, eng::TouchEvent* event) override { return true; }
  void onTouchEnded(eng::Touch* touch, eng::TouchEvent* event) override;

 private:
  eng::Ref<eng::Label> message_;
};
