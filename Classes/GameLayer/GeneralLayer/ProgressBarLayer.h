#pragma once

#include <string>

#include "engine/graphics/NineSlice.h"
#include "engine/scene/Layer.h"
#include "engine/text/BitmapLabel.h"

/// A bar of a value now (yellow) and of what it will be (green, behind it), of a maximum. With a title it
/// also says them: "攻击:120+15".
class ProgressBarLayer : public eng::Layer {
 public:
  /// `size` is the track's.
  static ProgressBarLayer* create(eng::Size size, double current, double maximum, double next,
                                  const std::string& title = {}) {
    return eng::create<ProgressBarLayer>(size, current, maximum, next, title);
  }
  bool init(eng::Size size, double current, double maximum, double next, const std::string& title);

  void updateProgress(double current, double maximum, double next);

 private:
  eng::NineSlice* addBar(const char* file, float x, eng::Size size);
  eng::BitmapLabel* addLabel(const std::string& text, const char* font, eng::Vec2 place);

  eng::Ref<eng::NineSlice> background_, currentBar_, nextBar_;
  eng::Ref<eng::BitmapLabel> value_, difference_;  // null without a title
};
