#pragma once

#include <string>

#include "engine/scene/Layer.h"
#include "engine/text/BitmapLabel.h"

/// Covers the window from the start of a login until the game is there.
class LoadingLayer : public eng::Layer {
 public:
  static constexpr int kTag = 65;
  /// The one on the running scene, or null.
  static LoadingLayer* current();

  ENG_CREATE(LoadingLayer)
  bool init() override;
  void setMessage(const std::string& text);
  /// 0 hides the bar.
  void setProgress(int percent);

  void registerWithTouchDispatcher() override;
  bool onTouchBegan(eng::Touch*, eng::TouchEvent*) override { return true; }

 private:
  void refresh();

  int percent_ = 0;
  std::string message_;
  eng::Ref<eng::BitmapLabel> label_;
};
