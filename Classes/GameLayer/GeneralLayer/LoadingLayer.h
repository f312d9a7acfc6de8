#pragma once

#include <string>

#include "engine/graphics/NineSlice.h"
#include "engine/scene/Layer.h"
#include "engine/text/BitmapLabel.h"

/// Covers the window from the start of a login until the game is there. Alerts lie above it.
class LoadingLayer : public eng::Layer {
 public:
  static constexpr int kTag = 65;
  /// The one on the running scene, or null.
  static LoadingLayer* current();

  ENG_CREATE(LoadingLayer)
  bool init() override;
  void setMessage(const std::string& text) { label_->setString(text); }
  /// 0 hides the bar.
  void setProgress(int percent);

 private:
  eng::Ref<eng::NineSlice> bar_;
  eng::Ref<eng::BitmapLabel> label_;
};
